namespace Dornapel.Game.AdsAnalytics;

/// <summary>What the provider tells the facade of an advertisement, of whatever format.</summary>
public enum AdEvent
{
    LoadRequested,
    Loaded,
    FailedToLoad,

    /// <summary>The player has asked for one.</summary>
    ButtonClicked,

    /// <summary>It was to be shown, and there is none.</summary>
    ShowFail,

    /// <summary>There is none, and no connection to get one.</summary>
    ShowFailInternet,

    Opened,

    /// <summary>There was one, and it broke down.</summary>
    ContentFailed,

    Clicked,
    Paid,
    Closed,

    /// <summary>The player has left it too soon for its reward.</summary>
    Skipped,

    UserRewardEarned,
}
