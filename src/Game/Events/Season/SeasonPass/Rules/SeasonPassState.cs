namespace Dornapel.Game.Events.Season;

/// <summary>A track of the pass, or the best track that the player has. The names are part of stored ids.</summary>
public enum SeasonPassState
{
    NONE = 0,

    /// <summary>The free track.</summary>
    NORMAL = 1,

    /// <summary>The golden track.</summary>
    PURCHASED = 2,
}
