/*
 * Chains the removal and the drop onto the given motion, where Then separates steps that follow
 * each other and the others run together.
 */
using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

namespace Dornapel.Game.Home;

/// <summary>The old thing ducks, jumps and disappears. The new one appears in the air, drops and bounces once.</summary>
public sealed class SimpleTaskAnimation : ITaskAnimation
{
    public void PlayRemoveAnimation(NodeMotion motion, SpotLook oldLook) => motion
        .ScaleTo(1.05f, 0.9f, 0.14).Then()
        .Shrink(0.4f, 0.24, AutoEase.BackIn).MoveBy(0, -Camera2D.WorldUnit / 2, 0.24).FadeOut(0.24, AutoEase.CubeIn);

    public void PlayPlaceAnimation(NodeMotion motion, SpotLook newLook, Action landed)
    {
        var x = newLook.RestPlace.X;
        var y = newLook.RestPlace.Y;
        // Y grows downwards, so this is 1.5 world units above the place at rest.
        newLook.Y = y - 1.5f * Camera2D.WorldUnit;
        newLook.Scale = 0.5f;
        newLook.Opacity = 0;
        // The fall goes to the absolute place, which also undoes the rise by 30. The landing comes
        // after 0.3 + 0.17 = 0.47 seconds.
        motion.Grow(1, 0.3, AutoEase.BackOut).FadeIn(0.15).MoveBy(0, -30, 0.3).Then()
            .MoveTo(x, y, 0.17, AutoEase.CubeIn).ScaleTo(0.96f, 1.05f, 0.17).Then(landed)
            .ScaleTo(1.1f, 0.86f, 0.07).Then()
            .ScaleTo(0.97f, 1.04f, 0.14).JumpTo(x, y, 16, 0.2).Then()
            .Grow(1, 0.22, AutoEase.BackOut);
    }
}
