namespace Dornapel.Game.Foundation;

/// <summary>How a setting is read.</summary>
public enum SettingKind
{
    Text,

    /// <summary>A page of the web, or nothing.</summary>
    Address,

    Switch,
    Whole,
    Number,

    /// <summary>An object of names, each with an id.</summary>
    Ids,
}
