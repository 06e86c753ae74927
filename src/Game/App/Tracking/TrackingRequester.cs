using Dornapel.Game.UI;

namespace Dornapel.Game.App;

/// <summary>Explains the operating system's question about tracking. Desktops don't ask it, so the panel closes by itself.</summary>
public sealed class TrackingRequester : Dialog
{
    private const double SecondsToStay = 1;

    public TrackingRequester(Ui ui) : base(ui, ui.Texts["Settings/Privacy"], Theme.Blue, hasCross: false) =>
        Content.Put(ui.Showpiece("shell/Privacy", 260), ui.Text(Texts["Tracking/Text"]), ui.MainButton(Texts["Button/Continue"], Close));

    protected override void Opened() => Clock.After(SecondsToStay, Close, Life);
}
