namespace Dornapel.Game.AdsAnalytics;

/// <summary>The action on one of the <see cref="MiscEvents"/>.</summary>
public enum EventAction
{
    clicked = 0,
    received = 1,
    purchase = 2,
    used = 3,
    success = 4,
    failure = 5,
}
