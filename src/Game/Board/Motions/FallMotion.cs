namespace Dornapel.Game.Board;

/// <summary>A fall along the <see cref="FallCurve"/>, from one of its keys to another.</summary>
public sealed record FallMotion(
    double StartedAt, double Duration, (double X, double Y) From, (double X, double Y) To, int StartKey, int EndKey)
    : Motion(StartedAt, Duration, From, To)
{
    /// <summary>An item that falls out of a portal has its full size this many keys after the start of the fall.</summary>
    private const int FullSizeKey = 4;

    /// <summary>True while it falls into a portal and shrinks, false while it falls out of one and grows, null in any other fall.</summary>
    public bool? IsIntoPortal { get; init; }

    public override double SizeAt(double now) => IsIntoPortal switch
    {
        true => 1 - PartBetween(firstKey: 0, lastKey: 2, now),
        false => PartBetween(firstKey: 1, lastKey: FullSizeKey, now),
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

    // Returns how much of the time between two keys has passed, from 0 to 1. The keys count from the start of the fall.
    private double PartBetween(int firstKey, int lastKey, double now)
    {
        // If fewer than FullSizeKey keys are left on the curve, the change of size uses the last ones.
        var startKey = Math.Min(StartKey, FallCurve.KeyLimit - FullSizeKey);
        var firstTime = FallCurve.TimeAt(startKey + firstKey);
        var lastTime = FallCurve.TimeAt(startKey + lastKey);
        var time = now - StartedAt + FallCurve.TimeAt(startKey);
        return Math.Clamp((time - firstTime) / (lastTime - firstTime), 0, 1);
    }
}
