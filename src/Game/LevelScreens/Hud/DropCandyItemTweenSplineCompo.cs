using System.Numerics;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.LevelScreens;

/// <summary>
/// The shape of a flight to a counter: a curve with a handle at each end. Lengths are in squares, and angles in degrees,
/// counter-clockwise from the right. The greater the horizontal distance, the longer the start handle: from
/// <see cref="MinMultiplier"/> to <see cref="MaxMultiplier"/>. The end handle's length is <see cref="EndHandleMultiplier"/>.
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

    /// <summary>Whether a flight from the top row swings down first, into the board.</summary>
    public bool EnableClipping { get; init; } = true;

    /// <summary>Returns the place on the surface after this share of the flight.</summary>
    /// <param name="square">The side of a square on the surface.</param>
    public Vector2 At(Vector2 start, Vector2 end, float square, bool isFromTopRow, float share)
    {
        var distance = Math.Clamp(Math.Abs(start.X - end.X) / square, MinDiffX, MaxDiffX);
        var length = float.Lerp(MinMultiplier, MaxMultiplier, (distance - MinDiffX) / (MaxDiffX - MinDiffX));
        var startHandle = start + Towards(isFromTopRow && EnableClipping ? -StartHandleAngle : StartHandleAngle) * length * square;
        // At an angle of 0, this handle lies beyond the end, so the flight overshoots the end and comes back.
        var endHandle = end - Towards(EndHandleAngle) * (start.X >= end.X ? 1 : -1) * EndHandleMultiplier * square;
        return Route.GetBezierPosition(start, startHandle, endHandle, end, share);
    }

    // On the surface, y grows downwards.
    private static Vector2 Towards(float degrees) => new(float.CosPi(degrees / 180), -float.SinPi(degrees / 180));
}
