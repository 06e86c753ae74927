using Dornapel.Platform.Time;

namespace Dornapel.Game.Board;

/// <summary>A motion that swings out to one side.</summary>
/// <param name="Bend">How far the middle lies off the straight line, in squares.</param>
public sealed record CurvedMotion(
    double StartedAt, double Duration, (double X, double Y) From, (double X, double Y) To, (double X, double Y) Bend, Easer Ease)
    : Motion(StartedAt, Duration, From, To)
{
    public override (double X, double Y) At(double now)
    {
        var (x, y) = base.At(now);
        var part = PartAt(now);
        var swing = 4 * part * (1 - part); // 0 at both ends, 1 in the middle
        return (x + Bend.X * swing, y + Bend.Y * swing);
    }

    protected override double PartAt(double now) =>
        Duration <= 0 ? 1 : Ease(Math.Clamp((now - StartedAt) / Duration, 0, 1));
}
