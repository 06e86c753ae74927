namespace Dornapel.Game.AdsAnalytics;

/// <summary>A network's message about one advertisement.</summary>
public enum AdNotice
{
    Loaded,
    FailedToLoad,
    Opened,
    FailedToShow,
    Clicked,

    /// <summary>The network pays the game for the advertisement.</summary>
    Paid,

    /// <summary>The player has watched enough for the reward.</summary>
    Earned,

    Closed,
}
