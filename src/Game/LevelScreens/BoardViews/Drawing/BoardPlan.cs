using System.Numerics;

namespace Dornapel.Game.LevelScreens;

/// <summary>
/// Where the squares of a board lie in its picture. Squares count from the middle of [0,0] and upward, the picture's units from
/// its upper left corner and downward.
/// </summary>
public readonly record struct BoardPlan(int Columns, int Rows, float Square)
{
    /// <summary>How far the frame reaches out over the squares, in squares.</summary>
    internal const float Frame = 0.27f;

    public Vector2 Size => new(Columns * Square, Rows * Square);

    /// <summary>The plan with the largest whole squares that fit, frame and all.</summary>
    public static BoardPlan Fit(int columns, int rows, Vector2 room)
    {
        var square = Math.Min(room.X / (columns + 2 * Frame), room.Y / (rows + 2 * Frame));
        return new(columns, rows, MathF.Floor(square));
    }

    public Vector2 PointOf(double x, double y) => new((float)(x + 0.5) * Square, (float)(Rows - 0.5 - y) * Square);

    public (double X, double Y) SquareAt(Vector2 point) => (point.X / Square - 0.5, Rows - 0.5 - point.Y / Square);
}
