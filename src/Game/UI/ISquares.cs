using System.Numerics;

namespace Dornapel.Game.UI;

/// <summary>A control that shows a board: whoever drives the game can press its squares by their numbers.</summary>
public interface ISquares
{
    /// <summary>Where the middle of a square lies on the surface.</summary>
    Vector2 SurfaceOf(double x, double y);
}
