namespace Dornapel.Game.AdsAnalytics;

/// <summary>The formats of advertisements.</summary>
public enum AdType
{
    RewardedVideo = 0,
    Interstitial = 1,
    Banner = 2,
    AppOpen = 3,
}
