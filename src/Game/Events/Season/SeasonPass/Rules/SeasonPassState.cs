namespace Dornapel.Game.Events.Season;

/// <summary>A track of the pass, and the player's own state in it. The names are part of stored ids.</summary>
public enum SeasonPassState
{
    NONE = 0,

    /// <summary>The free track.</summary>
    NORMAL = 1,

    /// <summary>The golden track.</summary>
    PURCHASED = 2,
}
