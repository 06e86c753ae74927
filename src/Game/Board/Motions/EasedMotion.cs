/*
 * Ease turns the elapsed share of time into distance.
 */
using Dornapel.Platform.Time;

namespace Dornapel.Game.Board;

/// <summary>A straight motion with an ease.</summary>
public sealed record EasedMotion(double StartedAt, double Duration, (double X, double Y) From, (double X, double Y) To, Easer Ease)
    : Motion(StartedAt, Duration, From, To)
{
    /// <summary>
    /// Without a positive duration, the motion is complete at once.
    /// </summary>
    protected override double PartAt(double now) =>
        Duration <= 0 ? 1 : Ease(Math.Clamp((now - StartedAt) / Duration, 0, 1));
}
