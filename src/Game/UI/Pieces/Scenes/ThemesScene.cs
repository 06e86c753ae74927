/*
 * Shows eight themes, two to a line, so that their colours can be compared.
 */
using Dornapel.Platform.Interface;

namespace Dornapel.Game.UI.Scenes;

public sealed class ThemesScene : UiScene
{
    protected override void Build()
    {
        Theme[] themes = [Theme.Pink, Theme.Blue, Theme.Teal, Theme.Green, Theme.Orange, Theme.Red, Theme.Purple, Theme.Gold];
        Add(new Row(Gap.Medium, themes.Select(Sample)) { MaxPerLine = 2 }, 540, 960);
    }

    /// <summary>
    /// Combines a theme's ribbon, well, card and frame in one panel of fixed size, so all samples
    /// line up.
    /// </summary>
    private Column Sample(Theme theme) => new(
        Gap.Medium,
        new Ribbon(Ui, theme.Name, theme, 80),
        Ui.Well(theme, new Row(Gap.None, Ui.Heading("A card", TypeSize.Body, theme)) { Ground = Ui.Art[theme.Card], Padding = Gap.Medium }))
    {
        Ground = Ui.Art[theme.Framed.Frame],
        Size = new(510, 440),
        Padding = 56,
    };
}
