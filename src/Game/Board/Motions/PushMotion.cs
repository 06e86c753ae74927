/*
 * Runs the distance out to To and back, so the motion ends at From.
 */
using Dornapel.Platform.Time;

namespace Dornapel.Game.Board;

/// <summary>Something is pushed off its place, and comes back.</summary>
public sealed record PushMotion(double StartedAt, (double X, double Y) From, (double X, double Y) To)
    : Motion(StartedAt, PushTime + ReturnTime, From, To)
{
    private const double PushTime = 0.2;
    private const double ReturnTime = 0.15;

    protected override double PartAt(double now)
    {
        // The clamp keeps late calls at 0.35 seconds, where the part is 0 again.
        var time = Math.Clamp(now - StartedAt, 0, Duration);
        return time < PushTime ? AutoEase.BackOut(time / PushTime) : 1 - AutoEase.SineIn((time - PushTime) / ReturnTime);
    }
}
