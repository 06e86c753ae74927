using System.Numerics;
using Dornapel.Platform.Time;

namespace Dornapel.Platform.Scene;

/// <summary>
/// Shows a part of a world that may be larger than the surface. Its children are positioned in world units. A
/// <see cref="NodeMotion.Shake"/> moves everything in view.
/// </summary>
public sealed class Camera : Node
{
    /// <summary>The world's point in the middle of the parent. It is limited so that no edge of the world comes into view.</summary>
    public Vector2 Focus
    {
        get => Pivot * Size;
        set
        {
            var halfView = (Parent?.Size ?? Vector2.Zero) / 2 / Scale;
            // A world that is smaller than the view stays in the middle.
            var middle = Size / 2;
            var minFocus = Vector2.Min(halfView, middle);
            var maxFocus = Vector2.Max(Size - halfView, middle);
            Pivot = Vector2.Clamp(value, minFocus, maxFocus) / Size;
        }
    }

    public Camera(float worldWidth, float worldHeight)
    {
        Size = new(worldWidth, worldHeight);
        Anchor = new(0.5f, 0.5f);
    }

    public NodeMotion LookAt(float x, float y, float zoom, double seconds, Easer? ease = null)
    {
        var from = Focus;
        var fromZoom = Scale;
        var to = new Vector2(x, y);
        return Begin().Change(seconds, t =>
        {
            Scale = float.Lerp(fromZoom, zoom, (float)t);
            Focus = Vector2.Lerp(from, to, (float)t);
        }, ease ?? AutoEase.SineInOut);
    }
}
