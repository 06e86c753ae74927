namespace Dornapel.Game.PlayerData;

/// <summary>The salts and the key that encrypt the store. Entries written with other values can't be found or read.</summary>
public sealed record StoreKeys
{
    public string StringSalt { get; init; } = "Bun7Fold";
    public string IntSalt { get; init; } = "Rye4Loaf";
    public string FloatSalt { get; init; } = "Oat2Milk";
    public string BoolSalt { get; init; } = "Fig9Cake";

    /// <summary>Must have 32 characters.</summary>
    public string CipherKey { get; init; } = "q8d1tz5w0kmr7vh3xcf6n2yb9jlg4spa";
}
