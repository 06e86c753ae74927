namespace Dornapel.Game.AdsAnalytics;

/// <summary>A step in the life of an advertisement, with the name that reports use.</summary>
public enum AdResultType
{
    AdLoaded = 0,
    AdFailedToLoad = 1,
    AdFailedShow = 2,
    AdClick = 3,
    AdShow = 4,
    AdRequest = 5,

    /// <summary>
    /// A rewarded video couldn't be shown. Other advertisements report <see cref="AdFailedShow"/>, and so does
    /// <see cref="AlternateAdsProvider"/> when the player is offline.
    /// </summary>
    ShowFailed = 6,

    AdButtonClick = 7,
    AdRewardReceived = 8,
    AdClosed = 9,
    AdPaid = 10,
}
