namespace Dornapel.Game.AdsAnalytics;

/// <summary>What a network says of one advertisement.</summary>
public enum AdNotice
{
    Loaded,
    FailedToLoad,
    Opened,
    FailedToShow,
    Clicked,

    /// <summary>The network owes the game something for it.</summary>
    Paid,

    /// <summary>The player has watched enough of it for the reward.</summary>
    Earned,

    Closed,
}
