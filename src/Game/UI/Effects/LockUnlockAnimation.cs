/*
 * Stacks a closed and an open padlock on one node and fades between them, while that shared node
 * shakes, drops and tilts. Both animations start with Show and keep in motion the chain that ends
 * with their callback, so the next animation can finish it first.
 */
using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

namespace Dornapel.Game.UI;

/// <summary>A padlock that can spring open and fall away.</summary>
public sealed class LockUnlockAnimation : Node
{
    private readonly Sprite lockImage;
    private readonly Node unlockImage;
    private readonly Node rootObject;
    private readonly ClickParticlePlayer unlockParticle;
    private Motion? motion;

    public LockUnlockAnimation(Ui ui, float size = 160)
    {
        Size = new(size);
        rootObject = Add(new Node { Anchor = new(0.5f) });
        unlockImage = rootObject.Add(new Node { Opacity = 0 });
        unlockImage.Add(new Sprite(ui.Art["effects/GlowYellow"]) { Size = 2 * Size });
        unlockImage.Add(new Sprite(ui.Art["ui/LockOpen"]) { Size = Size });
        lockImage = rootObject.Add(new Sprite(ui.Art["ui/Lock"]) { Size = Size });
        unlockParticle = Add(new ClickParticlePlayer(ui) { Anchor = new(0.5f) });
    }

    public void PurformLockAnimation(Action? callback = null)
    {
        Show();
        // Undoes the drop by Height and the turn of -25 that unlocking leaves on rootObject.
        rootObject.MoveTo(0, 0, seconds: 0).RotateTo(0, seconds: 0);
        unlockImage.FadeOut(0.5);
        motion = lockImage.FadeIn(0.5).Then(() => callback?.Invoke());
    }

    public void PerformUnlockAnimation(Action? callback = null)
    {
        Show();
        unlockParticle.PlayclickParticleSystem();
        rootObject.Begin().Shake(10, 0.5).Wait(0.4).MoveTo(0, Height, 0.6, AutoEase.BackIn).RotateTo(-25, 0.6, AutoEase.QuadIn);
        lockImage.FadeOut(1);
        // The callback comes after 1 + 0.5 + 0.5 = 2 seconds, half a second after the fall ends
        // (0.5 + 0.4 + 0.6 = 1.5).
        motion = unlockImage.FadeIn(1).Then().FadeOut(0.5).Wait(0.5).Then(() =>
        {
            IsVisible = false;
            callback?.Invoke();
        });
    }

    private void Show()
    {
        motion?.Finish();
        IsVisible = true;
    }
}
