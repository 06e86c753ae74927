namespace Dornapel.Game.AdsAnalytics;

/// <summary>The events that the statistics have counters for. No event uses SantaMission.</summary>
public enum AllEvent
{
    BoosterHarvest = 0,
    SantaMission = 1,
}
