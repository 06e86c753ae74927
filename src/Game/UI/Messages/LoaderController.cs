using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

namespace Dornapel.Game.UI;

/// <summary>Covers the screen and blocks all input until an answer has arrived, or until a time-out.</summary>
public sealed class LoaderController(Ui ui)
{
    public const double AutoOffTimeInSeconds = 10;
    private const double LongTimeOutInSeconds = 20;
    private const double FadeTime = 0.15;

    private static readonly Colour Plate = Colour.Of("#4a1548");

    public bool IsActive => loadingObj is not null;

    private (Dim Cover, BusySign Sign, Hold Hold)? loadingObj;
    private Moment? autoOff;
    private Words? loadingString;

    public void On() => OnForSomeTime(AutoOffTimeInSeconds);

    /// <summary>Covers the screen during requests about teams and players, which may take longer.</summary>
    public void SetLoading(bool isLoading)
    {
        if (isLoading) OnForSomeTime(LongTimeOutInSeconds);
        else Off();
    }

    /// <summary>Covers the screen, or restarts the time-out if it is covered already.</summary>
    public void OnForSomeTime(double seconds)
    {
        autoOff?.Cancel();
        autoOff = ui.Stage.Clocks.Real.After(seconds, Off, ui.CoverLayer.Life);
        if (IsActive) return;
        var cover = ui.CoverLayer.Add(new Dim { Opacity = 0, Order = 1 });
        // The plate separates the text from the panel behind it.
        var sign = new BusySign(ui, rim: Plate)
        {
            Fill = Plate,
            Border = Colour.Of("#ffd9a0"),
            Corner = 56,
            Padding = new(Gap.Huge, Gap.Huge + Gap.Medium, Gap.Huge, Gap.Large),
        };
        loadingObj = (cover, cover.Add(sign), ui.Block("Loader", cover.Life));
        cover.FadeIn(FadeTime);
        if (loadingString is not null) SetDynamicText(loadingString);
    }

    /// <summary>Sets the text that says what is loading, until <see cref="Off"/>. It can be set before <see cref="On"/>.</summary>
    public void SetDynamicText(Words words)
    {
        loadingString = words;
        loadingObj?.Sign.Caption.Words = words;
    }

    public void Off()
    {
        loadingString = null;
        autoOff?.Cancel();
        if (loadingObj is not { } shown) return;
        loadingObj = null;
        shown.Hold.Release();
        shown.Cover.FadeOut(FadeTime).Then(shown.Cover.Remove);
    }
}
