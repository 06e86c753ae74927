using System.Numerics;

namespace Dornapel.Game.LevelScreens;

/// <summary>
/// Converts between positions on a board and points in its picture. Positions are in squares, and count upwards from the middle of the
/// square [0,0]. Points count downwards from the picture's upper left corner.
/// </summary>
/// <param name="Square">The side of a square in the picture.</param>
public readonly record struct BoardPlan(int Columns, int Rows, float Square)
{
    /// <summary>The width of the frame around the squares, in squares.</summary>
    internal const float Frame = 0.27f;

    public Vector2 Size => new(Columns * Square, Rows * Square);

    /// <summary>Returns the plan with the largest squares that fit, including the frame. Their side is a whole number.</summary>
    public static BoardPlan Fit(int columns, int rows, Vector2 space)
    {
        var square = Math.Min(space.X / (columns + 2 * Frame), space.Y / (rows + 2 * Frame));
        return new(columns, rows, MathF.Floor(square));
    }

    public Vector2 PointOf(double x, double y) => new((float)(x + 0.5) * Square, (float)(Rows - 0.5 - y) * Square);

    public (double X, double Y) SquareAt(Vector2 point) => (point.X / Square - 0.5, Rows - 0.5 - point.Y / Square);
}
