using System.Numerics;

namespace Dornapel.Game.UI;

/// <summary>A control that shows a board. It lets scripts press squares by their column and row.</summary>
public interface IBoardControl
{
    /// <summary>Returns the middle of a square, in units of the surface.</summary>
    Vector2 SurfaceOf(double x, double y);
}
