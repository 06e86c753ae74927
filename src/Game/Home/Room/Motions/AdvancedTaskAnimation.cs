using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

namespace Dornapel.Game.Home;

/// <summary>The old thing shrinks and fades. The new one grows from its lower edge, a little too far, and settles.</summary>
public sealed class AdvancedTaskAnimation : ITaskAnimation
{
    private const double RemoveAnimationDuration = 0.35;

    public void PlayRemoveAnimation(NodeMotion motion, SpotLook oldLook) =>
        motion.Shrink(0.88f, RemoveAnimationDuration, AutoEase.SineInOut).FadeOut(RemoveAnimationDuration, AutoEase.QuadIn);

    public void PlayPlaceAnimation(NodeMotion motion, SpotLook newLook, Action landed)
    {
        newLook.Stretch = new(0.5f, 0.05f);
        newLook.Opacity = 0;
        motion.ScaleTo(0.96f, 1.12f, 0.38, AutoEase.CubeOut).FadeIn(0.12).Then(landed)
            .ScaleTo(1.05f, 0.95f, 0.16, AutoEase.SineInOut).Then()
            .Grow(1, 0.26, AutoEase.BackOut);
    }
}
