namespace Dornapel.Game.Board;

/// <summary>A fall on the common curve, entered at the speed that the last fall ended with.</summary>
public sealed record FallMotion(
    double StartedAt, double Duration, (double X, double Y) From, (double X, double Y) To, int StartKey, int EndKey)
    : Motion(StartedAt, Duration, From, To)
{
    protected override double PartAt(double now)
    {
        if (now >= EndsAt) return 1;
        var start = FallCurve.TimeAt(StartKey);
        var time = start + Math.Max(0, now - StartedAt) / Duration * (FallCurve.TimeAt(EndKey) - start);
        var fallen = FallCurve.DistanceOf(StartKey);
        return (FallCurve.DistanceAt(time) - fallen) / (FallCurve.DistanceOf(EndKey) - fallen);
    }
}
