namespace Dornapel.Game.AdsAnalytics;

/// <summary>The events whose runs and steps are counted.</summary>
public enum AllEvent
{
    BoosterHarvest = 0,
    SantaMission = 1,
}
