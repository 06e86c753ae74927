using System.Numerics;

namespace Dornapel.Game.UI;

/// <summary>A control that shows a board. It lets scripts press squares by their column and row.</summary>
public interface IBoardControl
{
    /// <summary>Returns a point in surface units. Whole numbers give the middle of the square in that column and row.</summary>
    Vector2 SurfaceOf(double x, double y);
}
