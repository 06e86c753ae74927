/*
 * Builds a dialog with a picture, an explanation and two switches, whose first states come from
 * the caller. The panel stores nothing: whoever opens it has to read the two Toggle properties and
 * save the choices.
 */
using Dornapel.Game.UI;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.AdsAnalytics;

/// <summary>Explains what is recorded about the player, and lets them refuse it.</summary>
public sealed class PrivacyPanel : Dialog
{
    public Toggle Statistics { get; }

    public Toggle PersonalAds { get; }

    /// <param name="openPolicy">Opens the privacy policy; null if there is none.</param>
    public PrivacyPanel(Ui ui, bool allowsStatistics, bool allowsPersonalAds, Action? openPolicy)
        : base(ui, ui.Texts["Privacy/Title"], Theme.Blue)
    {
        Content.Put(ui.Showpiece("shell/Privacy", 200), ui.Text(Texts["Privacy/Text"]));
        Statistics = AddChoice("Privacy/Statistics", allowsStatistics);
        PersonalAds = AddChoice("Privacy/PersonalAds", allowsPersonalAds);
        if (openPolicy is not null) Content.Put(ui.SmallButton(Texts["Privacy/Policy"], openPolicy, Tint.Blue, 420));
        Content.Put(ui.MainButton(Texts["Privacy/Done"], Close));
    }

    /// <summary>
    /// One key gives two texts: for "Privacy/Statistics" the name is that entry and the help line
    /// is "Privacy/Statistics/Text". A new choice therefore needs both entries.
    /// </summary>
    private Toggle AddChoice(string key, bool isOn)
    {
        var toggle = new Toggle(Stage) { Name = Texts[key], IsOn = isOn };
        var name = Ui.Text(Texts[key], align: Align.Left);
        var help = Ui.Caption(Texts[$"{key}/Text"], TypeSize.Small, Align.Left);
        Content.Add(Ui.Inset(new Column(Gap.None, name, help) { FillsWidth = true, Align = Align.Left }, toggle));
        return toggle;
    }
}
