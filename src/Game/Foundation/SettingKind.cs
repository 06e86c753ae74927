namespace Dornapel.Game.Foundation;

/// <summary>How a setting is read.</summary>
public enum SettingKind
{
    Text,

    /// <summary>A page of the web, or nothing.</summary>
    Address,

    /// <summary>The same, with spaces between several.</summary>
    Addresses,

    /// <summary>Servers to play on, with commas between them.</summary>
    Servers,

    /// <summary>Of the game, as in 1.2.0.</summary>
    Version,

    Switch,
    Whole,
    Number,

    /// <summary>An object of names, each with an id.</summary>
    Ids,
}
