namespace Dornapel.Game.AdsAnalytics;

/// <summary>Who served an advertisement.</summary>
public enum AdProvider
{
    Bakery = 0,
    Alternate = 1,
}
