using System.Numerics;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.UI;

/// <summary>Covers a part of a page while data is loading, and leaves the rest usable. Disappears after a time-out.</summary>
public sealed class LoadingScreen : Control
{
    private const double TimeOutSeconds = 10;

    private bool isHiding;

    public LoadingScreen(Ui ui, Vector2 size)
    {
        Name = "Loading";
        Size = size;
        Clock = ui.Stage.Clocks.Real;
        Opacity = 0.8f;
        Add(new Dim { Size = size, Colour = Colour.Of("#fff4e2") });
        Add(new BusySign(ui, Ink.Cocoa));
        FadeIn(0.1);
        Clock.After(TimeOutSeconds, Hide, Life);
    }

    public void Hide()
    {
        if (isHiding) return;
        isHiding = true;
        IsSolid = false;
        FadeOut(0.8).Then(Remove);
    }
}
