namespace Dornapel.Game.Foundation;

/// <summary>The type of a setting's value.</summary>
public enum SettingKind
{
    Text,

    /// <summary>A web address, or nothing.</summary>
    Address,

    /// <summary>Web addresses, separated by spaces.</summary>
    Addresses,

    /// <summary>Servers to play on, separated by commas.</summary>
    Servers,

    /// <summary>A version of the game, as in 1.2.0.</summary>
    Version,

    Switch,
    WholeNumber,
    Number,

    /// <summary>A JSON object with an id for each name.</summary>
    Ids,
}
