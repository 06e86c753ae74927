using System.Numerics;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.UI;

/// <summary>
/// Slides a bar or a side panel out of view and back, with a little recoil. It always returns to its first place, even if a slide was
/// interrupted.
/// </summary>
public sealed class SlideAnimation(Node node, SlideDirection direction, float slideDistance)
{
    private const float RepelDistance = 10;

    private readonly Vector2 startPlace = node.Place;

    public void PlaySlideAnimation(bool moveOut)
    {
        if (!node.IsOnStage) return;
        var outward = direction switch
        {
            SlideDirection.up => -Vector2.UnitY,
            SlideDirection.down => Vector2.UnitY,
            SlideDirection.left => -Vector2.UnitX,
            _ => Vector2.UnitX,
        };
        // Distances count outwards from the first place. Below 0, the node is further inside the screen.
        // A returning node first slides a little too far, but a node that returns from the left first stops a little short.
        var recoil = direction == SlideDirection.left ? RepelDistance : -RepelDistance;
        (float Distance, double Seconds)[] steps =
            !moveOut ? [(recoil, 0.2), (0, 0.1)]
            : direction == SlideDirection.up ? [(slideDistance + recoil, 0.3)]
            : [(-RepelDistance, 0.1), (slideDistance + recoil, 0.2)];
        var motion = node.Begin();
        foreach (var (distance, seconds) in steps)
            motion.MoveTo(startPlace.X + outward.X * distance, startPlace.Y + outward.Y * distance, seconds).Then();
    }
}
