namespace Dornapel.Game.AdsAnalytics;

/// <summary>A range, both ends included.</summary>
public readonly record struct ValueBucket(int lowerRange, int upperRange)
{
    public bool IsValueInRange(int value) => lowerRange <= value && value <= upperRange;
}
