namespace Dornapel.Game.Home;

/// <summary>What a task does to its spot.</summary>
public enum DecorationObjectType
{
    /// <summary>The old thing goes, and nothing comes.</summary>
    Remove = 0,

    /// <summary>Something comes where nothing was.</summary>
    Renovate = 1,
    OldNew = 2,
}
