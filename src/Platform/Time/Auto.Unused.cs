using System.Numerics;

namespace Dornapel.Platform.Time;

/// <summary>Values that repeat for ever with a clock. An offset is a share of one period.</summary>
public static class Auto
{
    /// <summary>Runs from one value to the other in each period, and jumps back.</summary>
    public static double Loop(this Clock clock, double duration, double from, double to, double offsetPercent = 0)
    {
        var phase = clock.Now / duration + offsetPercent;
        return double.Lerp(from, to, phase - Math.Floor(phase));
    }

    /// <summary>Swings between two values, starting in the middle.</summary>
    public static double Wave(this Clock clock, double duration, double from, double to, double offsetPercent = 0) =>
        double.Lerp(from, to, 0.5 + Math.Sin(Math.Tau * (clock.Now / duration + offsetPercent)) / 2);

    public static Vector2 Loop(this Clock clock, double duration, Vector2 from, Vector2 to, double offsetPercent = 0) =>
        Vector2.Lerp(from, to, (float)clock.Loop(duration, 0, 1, offsetPercent));

    public static Vector2 Wave(this Clock clock, double duration, Vector2 from, Vector2 to, double offsetPercent = 0) =>
        Vector2.Lerp(from, to, (float)clock.Wave(duration, 0, 1, offsetPercent));
}
