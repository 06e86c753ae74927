namespace Dornapel.Game.Events.Season;

/// <summary>A track of the pass, and how the player stands with it. The names are part of what is stored.</summary>
public enum SeasonPassState
{
    NONE = 0,

    /// <summary>The free track.</summary>
    NORMAL = 1,

    /// <summary>The golden one.</summary>
    PURCHASED = 2,
}
