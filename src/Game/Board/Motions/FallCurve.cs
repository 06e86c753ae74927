namespace Dornapel.Game.Board;

/// <summary>
/// The curve of every fall: constant acceleration up to a top speed. It is cut into keys a quarter of a square apart, so that a sweet can
/// continue at the key where its previous fall ended.
/// </summary>
public static class FallCurve
{
    /// <summary>The last key.</summary>
    public const int KeyLimit = 80;

    /// <summary>The number of keys for a fall of one row straight down.</summary>
    public const int KeysPerRow = 4;

    /// <summary>The number of keys for a fall of one row to the side.</summary>
    public const int KeysPerSlide = 6;

    // In squares and seconds.
    private const double Acceleration = 65;
    private const double TopSpeed = 14;
    private const double TopSpeedTime = TopSpeed / Acceleration;
    private const double TopSpeedDistance = TopSpeed * TopSpeedTime / 2;

    private static readonly double[] Times = [.. Enumerable.Range(0, KeyLimit + 1).Select(key => TimeToFall(DistanceAtKey(key)))];

    /// <summary>The number of squares fallen at a key.</summary>
    public static double DistanceAtKey(int key) => key / (double)KeysPerRow;

    /// <summary>The time from rest to a key, in seconds.</summary>
    public static double TimeAt(int key) => Times[key];

    /// <summary>The number of squares fallen after a time in seconds.</summary>
    public static double DistanceAt(double time) =>
        time < TopSpeedTime ? Acceleration * time * time / 2 : TopSpeedDistance + TopSpeed * (time - TopSpeedTime);

    private static double TimeToFall(double distance) =>
        distance < TopSpeedDistance ? Math.Sqrt(2 * distance / Acceleration) : TopSpeedTime + (distance - TopSpeedDistance) / TopSpeed;
}
