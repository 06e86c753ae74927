namespace Dornapel.Game.AdsAnalytics;

/// <summary>The provider that served an advertisement.</summary>
public enum AdProvider
{
    Bakery = 0,
    Alternate = 1,
}
