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
        // Distances count outwards from the start place. Negative ones are further inside the screen.
        var recoil = direction == SlideDirection.left ? RepelDistance : -RepelDistance;
        var outOfView = slideDistance + recoil;
        var motion = node.Begin();
        if (!moveOut)
        {
            SlideTo(recoil, 0.2);
            SlideTo(0, 0.1);
        }
        else if (direction == SlideDirection.up)
        {
            SlideTo(outOfView, 0.3);
        }
        else
        {
            SlideTo(-RepelDistance, 0.1);
            SlideTo(outOfView, 0.2);
        }

        void SlideTo(float distance, double seconds) =>
            motion.MoveTo(startPlace.X + outward.X * distance, startPlace.Y + outward.Y * distance, seconds).Then();
    }
}
