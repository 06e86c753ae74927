using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

namespace Dornapel.Game.UI;

/// <summary>Covers the screen and stays the player's hands while an answer is awaited. It ends by itself if none comes.</summary>
public sealed class LoaderController(Ui ui)
{
    public const double AutoOffTimeInSeconds = 10;
    private const double FadeTime = 0.15;

    public bool IsActive => shown is not null;

    private (Dim Cover, BusySign Sign, Hold Hold)? shown;
    private Moment? autoOff;
    private Words? text;

    public void On() => OnForSomeTime(AutoOffTimeInSeconds);

    /// <summary>While it is on already, its time begins anew.</summary>
    public void OnForSomeTime(double seconds)
    {
        autoOff?.Cancel();
        autoOff = ui.Stage.Clocks.Real.After(seconds, Off, ui.CoverLayer.Life);
        if (IsActive) return;
        var cover = ui.CoverLayer.Add(new Dim { Opacity = 0, Order = 1 });
        shown = (cover, cover.Add(new BusySign(ui, Colour.Of("#2a0a30"))), ui.Block("Loader", cover.Life));
        cover.FadeIn(FadeTime);
        if (text is not null) SetDynamicText(text);
    }

    /// <summary>Says what is under way, from now or from the next <see cref="On"/> until <see cref="Off"/>.</summary>
    public void SetDynamicText(Words words)
    {
        text = words;
        shown?.Sign.Caption.Words = words;
    }

    public void Off()
    {
        text = null;
        autoOff?.Cancel();
        if (shown is not var (cover, _, hold)) return;
        shown = null;
        hold.Release();
        cover.FadeOut(FadeTime).Then(cover.Remove);
    }
}
