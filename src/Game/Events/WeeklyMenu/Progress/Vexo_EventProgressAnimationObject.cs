using System.Numerics;
using Dornapel.Game.Events.Framework;
using Dornapel.Game.UI;
using Dornapel.Platform.Art;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

namespace Dornapel.Game.Events.WeeklyMenu;

/// <summary>A picture and an amount that rise and fade. An invisible one can be reused.</summary>
internal sealed class Vexo_EventProgressAnimationObject(Ui ui) : Row(Gap.Tiny)
{
    private const float hightChangeForAnimation = 170;
    private const double hightChangeTime = 0.9;

    public void Rise(Picture picture, int amount, Vector2 place)
    {
        Refill(new Sprite(picture) { Size = new(96) }, ui.Heading($"x{amount}"));
        Place = place;
        Opacity = 0;
        Scale = 0;
        IsVisible = true;
        Begin().GrowThrough([(1.2f, 0.2), (1, 0.2)]);
        Begin().MoveBy(0, -hightChangeForAnimation, hightChangeTime)
            .Change(hightChangeTime, t => Opacity = AlphaAnimationCurve(t), AutoEase.Linear)
            .Then(() => IsVisible = false);
    }

    // Fades in during the first fifth of the time, and out during the last.
    private static float AlphaAnimationCurve(double t) => (float)Math.Min(1, 5 * Math.Min(t, 1 - t));
}
