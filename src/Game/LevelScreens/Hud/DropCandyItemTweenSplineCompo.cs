using System.Numerics;

namespace Dornapel.Game.LevelScreens;

/// <summary>
/// The shape of a flight to a counter: a curve with a handle at each end. Lengths are squares, angles degrees counter-clockwise from the
/// right. The further across it goes, the longer is its first handle.
/// </summary>
public sealed record DropCandyItemTweenSplineCompo
{
    public float StartHandleAngle { get; init; } = 45;

    public float MinMultiplier { get; init; } = 1;

    public float MaxMultiplier { get; init; } = 7;

    public float EndHandleAngle { get; init; }

    public float EndHandleMultiplier { get; init; } = 1;

    public float MinDiffX { get; init; }

    public float MaxDiffX { get; init; } = 10;

    /// <summary>What starts in the top row swings down first, into the board.</summary>
    public bool EnableClipping { get; init; } = true;

    /// <summary>The place on the surface after a share of the way.</summary>
    /// <param name="square">The side of a square on the surface.</param>
    public Vector2 At(Vector2 start, Vector2 end, float square, bool isFromTopRow, float share)
    {
        var across = Math.Clamp(Math.Abs(start.X - end.X) / square, MinDiffX, MaxDiffX);
        var length = float.Lerp(MinMultiplier, MaxMultiplier, (across - MinDiffX) / (MaxDiffX - MinDiffX));
        var leave = start + Towards(isFromTopRow && EnableClipping ? -StartHandleAngle : StartHandleAngle) * length * square;
        var arrive = end - Towards(EndHandleAngle) * (start.X >= end.X ? 1 : -1) * EndHandleMultiplier * square;
        var (t, s) = (share, 1 - share);
        return s * s * s * start + 3 * s * s * t * leave + 3 * s * t * t * arrive + t * t * t * end;
    }

    // On the surface, up is less.
    private static Vector2 Towards(float degrees) => new(float.CosPi(degrees / 180), -float.SinPi(degrees / 180));
}
