namespace Dornapel.Game.Board;

/// <summary>A fall on the common curve, which starts at the speed of the last fall.</summary>
public sealed record FallMotion(
    double StartedAt, double Duration, (double X, double Y) From, (double X, double Y) To, int StartKey, int EndKey)
    : Motion(StartedAt, Duration, From, To)
{
    /// <summary>The minimum number of keys between a portal and the end of the curve.</summary>
    private const int PortalKeys = 4;

    /// <summary>True while it falls into a portal and shrinks, false while it falls out of one and grows, null in any other fall.</summary>
    public bool? IsIntoPortal { get; init; }

    public override double SizeAt(double now) => IsIntoPortal switch
    {
        true => 1 - PartBetween(firstKey: 0, lastKey: 2, now),
        false => PartBetween(firstKey: 1, lastKey: PortalKeys, now),
        null => 1,
    };

    protected override double PartAt(double now)
    {
        if (now >= EndsAt) return 1;
        var startTime = FallCurve.TimeAt(StartKey);
        var time = startTime + Math.Max(0, now - StartedAt) / Duration * (FallCurve.TimeAt(EndKey) - startTime);
        var startDistance = FallCurve.DistanceAtKey(StartKey);
        return (FallCurve.DistanceAt(time) - startDistance) / (FallCurve.DistanceAtKey(EndKey) - startDistance);
    }

    // The share of the time between two keys that is over. The keys count from the first one of the fall.
    private double PartBetween(int firstKey, int lastKey, double now)
    {
        var startKey = Math.Min(StartKey, FallCurve.KeyLimit - PortalKeys);
        var firstTime = FallCurve.TimeAt(startKey + firstKey);
        var lastTime = FallCurve.TimeAt(startKey + lastKey);
        return Math.Clamp((now - StartedAt + FallCurve.TimeAt(startKey) - firstTime) / (lastTime - firstTime), 0, 1);
    }
}
