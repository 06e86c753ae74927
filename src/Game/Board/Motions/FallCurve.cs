namespace Dornapel.Game.Board;

/// <summary>
/// How everything falls: constant pull up to a top speed. The curve is cut into keys a quarter of a square apart, so that a
/// fall can go on at the key where the last one ended.
/// </summary>
public static class FallCurve
{
    public const int KeyLimit = 80;

    /// <summary>Keys that a fall of one row takes, straight down and sideways.</summary>
    public const int KeysPerRow = 4;
    public const int KeysPerSlide = 6;

    private const double Pull = 65;
    private const double TopSpeed = 14;
    private const double TopSpeedTime = TopSpeed / Pull;
    private const double TopSpeedDistance = TopSpeed * TopSpeedTime / 2;

    private static readonly double[] Times = [.. Enumerable.Range(0, KeyLimit + 1).Select(key => TimeOf(DistanceOf(key)))];

    /// <summary>Squares fallen at a key.</summary>
    public static double DistanceOf(int key) => key / (double)KeysPerRow;

    /// <summary>Seconds from rest to a key.</summary>
    public static double TimeAt(int key) => Times[key];

    /// <summary>Squares fallen after so many seconds.</summary>
    public static double DistanceAt(double time) =>
        time < TopSpeedTime ? Pull * time * time / 2 : TopSpeedDistance + TopSpeed * (time - TopSpeedTime);

    private static double TimeOf(double distance) =>
        distance < TopSpeedDistance ? Math.Sqrt(2 * distance / Pull) : TopSpeedTime + (distance - TopSpeedDistance) / TopSpeed;
}
