using Dornapel.Game.UI;

namespace Dornapel.Game.App;

/// <summary>The word before a system's question about tracking. A desktop asks no such question, so it leaves by itself.</summary>
public sealed class TrackingRequester : Dialog
{
    private const double Stay = 1;

    public TrackingRequester(Ui ui) : base(ui, ui.Texts["Settings/Privacy"], Theme.Blue, hasCross: false) =>
        Content.Put(ui.Showpiece("shell/Privacy", 260), ui.Text(Texts["Tracking/Text"]), ui.MainButton(Texts["Button/Continue"], Close));

    protected override void Opened() => Clock.After(Stay, Close, Life);
}
