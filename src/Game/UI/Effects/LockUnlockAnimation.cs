using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

namespace Dornapel.Game.UI;

/// <summary>A padlock that can spring open and fall away.</summary>
public sealed class LockUnlockAnimation : Node
{
    private readonly Sprite locked;
    private readonly Node open;
    private readonly Node padlock;
    private readonly ClickParticlePlayer sparks;
    private Motion? motion;

    public LockUnlockAnimation(Ui ui, float size = 160)
    {
        Size = new(size);
        padlock = Add(new Node { Anchor = new(0.5f) });
        open = padlock.Add(new Node { Opacity = 0 });
        open.Add(new Sprite(ui.Art["effects/GlowYellow"]) { Size = 2 * Size });
        open.Add(new Sprite(ui.Art["ui/LockOpen"]) { Size = Size });
        locked = padlock.Add(new Sprite(ui.Art["ui/Lock"]) { Size = Size });
        sparks = Add(new ClickParticlePlayer(ui) { Anchor = new(0.5f) });
    }

    public void PerformLockAnimation(Action? callback = null)
    {
        Show();
        padlock.MoveTo(0, 0, 0).TurnTo(0, 0);
        open.FadeOut(0.5);
        motion = locked.FadeIn(0.5).Then(() => callback?.Invoke());
    }

    public void PerformUnlockAnimation(Action? callback = null)
    {
        Show();
        sparks.PlayclickParticleSystem();
        padlock.Begin().Shake(10, 0.5).Wait(0.4).MoveTo(0, Height, 0.6, AutoEase.BackIn).TurnTo(-25, 0.6, AutoEase.QuadIn);
        locked.FadeOut(1);
        motion = open.FadeIn(1).Then().FadeOut(0.5).Wait(0.5).Then(() =>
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
