namespace Dornapel.Game.AdsAnalytics;

/// <summary>An event that the provider reports about an advertisement of any format.</summary>
public enum AdEvent
{
    LoadRequested,
    Loaded,
    FailedToLoad,

    /// <summary>The player has asked for an advertisement.</summary>
    ButtonClicked,

    /// <summary>An advertisement was to be shown, but none is ready.</summary>
    ShowFail,

    /// <summary>No advertisement is ready, and the game is offline.</summary>
    ShowFailInternet,

    Opened,

    /// <summary>An advertisement was ready, but failed while it opened or played.</summary>
    ContentFailed,

    /// <summary>The player has clicked on the advertisement itself.</summary>
    Clicked,

    /// <summary>The network pays the game for the advertisement.</summary>
    Paid,

    Closed,

    /// <summary>The player closed the advertisement too soon for the reward.</summary>
    Skipped,

    UserRewardEarned,
}
