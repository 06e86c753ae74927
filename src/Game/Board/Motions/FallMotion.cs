namespace Dornapel.Game.Board;

/// <summary>A fall on the common curve, which starts at the speed of the last fall.</summary>
public sealed record FallMotion(
    double StartedAt, double Duration, (double X, double Y) From, (double X, double Y) To, int StartKey, int EndKey)
    : Motion(StartedAt, Duration, From, To)
{
    /// <summary>The minimum number of keys between a portal and the end of the curve.</summary>
    private const int PortalKeys = 4;

    /// <summary>True while it falls into a portal and shrinks, false while it falls out of one and grows.</summary>
    public bool? IsIntoPortal { get; init; }

    public override double SizeAt(double now) => IsIntoPortal switch
    {
        true => 1 - PartBetween(0, 2, now),
        false => PartBetween(1, PortalKeys, now),
        null => 1,
    };

    protected override double PartAt(double now)
    {
        if (now >= EndsAt) return 1;
        var start = FallCurve.TimeAt(StartKey);
        var time = start + Math.Max(0, now - StartedAt) / Duration * (FallCurve.TimeAt(EndKey) - start);
        var fallen = FallCurve.DistanceOf(StartKey);
        return (FallCurve.DistanceAt(time) - fallen) / (FallCurve.DistanceOf(EndKey) - fallen);
    }

    // The share of the time between two keys that is over. The keys count from the first one of the fall.
    private double PartBetween(int first, int last, double now)
    {
        var start = Math.Min(StartKey, FallCurve.KeyLimit - PortalKeys);
        var from = FallCurve.TimeAt(start + first);
        var to = FallCurve.TimeAt(start + last);
        return Math.Clamp((now - StartedAt + FallCurve.TimeAt(start) - from) / (to - from), 0, 1);
    }
}
