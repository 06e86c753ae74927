namespace Dornapel.Game.Home;

/// <summary>What a task does to its spot.</summary>
public enum DecorationObjectType
{
    /// <summary>The old thing is cleared away, and nothing replaces it.</summary>
    Remove = 0,

    /// <summary>Something new appears in an empty place.</summary>
    Renovate = 1,

    /// <summary>Something new replaces the old thing.</summary>
    OldNew = 2,
}
