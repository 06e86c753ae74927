using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

namespace Dornapel.Game.UI;

/// <summary>Lets a part of a screen grow in and shrink away, with its children and the dark layer behind it.</summary>
public sealed partial class PopUpInOutAnimation(Node node)
{
    public float PoUpStartScale { get; init; }

    public float PopUpEndScale { get; init; } = 1;

    public Easer PopUpAnimatonInCurve { get; init; } = AutoEase.BackOut;
    public Easer PopUpAnimatonOutCurve { get; init; } = AutoEase.QuadIn;

    public double InSeconds { get; init; } = 0.3;
    public double OutSeconds { get; init; } = 0.16;

    /// <summary>The dark layer, which fades in and out with the node.</summary>
    public Node? BackgroundBlackImage { get; init; }

    /// <summary>Children that appear one after the other. They disappear in reverse order.</summary>
    public IReadOnlyList<PopUpInOutAnimation> SubChilds { get; init; } = [];

    public double ChildOnDelay { get; init; } = 0.06;

    public bool IsAnimating => motion is { IsRunning: true };

    private Motion? motion;

    public void AnimateIn(Action? callback = null) => AnimateIn(wait: 0, callback);

    /// <summary>Shrinks the children, each a frame after the one before, and then the node itself.</summary>
    public void ClosePanel()
    {
        for (var i = 0; i < SubChilds.Count; i++) SubChilds[^(i + 1)].AnimateOut(i * Clock.Frame, hides: false, callback: null);
        AnimateOut(SubChilds.Count * Clock.Frame, hides: true, callback: null);
    }

    private void AnimateIn(double wait, Action? callback)
    {
        const float hidden = 0;
        motion?.Stop();
        node.IsVisible = true;
        node.Scale = wait > 0 ? hidden : PoUpStartScale;
        BackgroundBlackImage?.OnPlayImageFadeAnimation(startAlpha: 0, endAlpha: 1, InSeconds);
        // A child is hidden during its wait. Then it jumps to its start scale, and grows from there.
        motion = node.Begin().Wait(wait).Grow(PoUpStartScale, seconds: 0)
            .Then().Grow(PopUpEndScale, InSeconds, PopUpAnimatonInCurve).Then(() => callback?.Invoke());
        for (var i = 0; i < SubChilds.Count; i++) SubChilds[i].AnimateIn(wait + Clock.Frame + (i + 1) * ChildOnDelay, callback: null);
    }

    private void AnimateOut(double wait, bool hides, Action? callback)
    {
        if (!node.IsVisible) return;
        motion?.Stop();
        BackgroundBlackImage?.Begin().Wait(wait).FadeOut(OutSeconds);
        motion = node.Begin().Wait(wait).Shrink(PoUpStartScale, OutSeconds, PopUpAnimatonOutCurve).Then(() =>
        {
            node.IsVisible = !hides;
            callback?.Invoke();
        });
    }
}
