/*
 * Adds a line for each page in the table that has an address; a press looks the address up again
 * by its number and opens it.
 */
using Dornapel.Game.UI;

namespace Dornapel.Game.App;

/// <summary>Lists the bakery's pages in social networks.</summary>
public sealed class SocialPanelController : Dialog
{
    /// <summary>
    /// Link numbers must stay within 1 to 4, since GetLink answers any other with the live support.
    /// </summary>
    private static readonly (int LinkNumber, string Text, string Picture)[] Pages =
    [
        (1, "Follow/Page", "shell/Friends"),
        (2, "Follow/Photos", "drops/RedColor"),
        (3, "Follow/Videos", "shell/RateStar"),
        (4, "Follow/News", "shell/Bell"),
    ];

    public SocialPanelController(Ui ui, SettingPanelLinks links) : base(ui, ui.Texts["Settings/Follow"], Theme.Blue)
    {
        SetFigure(ui.InGlow("shell/Share", 260), hiddenHeight: -70);
        foreach (var (linkNumber, text, picture) in Pages)
            if (links.GetLink(linkNumber) is not null) Content.Add(ui.MenuLine(picture, Texts[text], () => ClickOnButton(linkNumber)));

        void ClickOnButton(int index) => links.Open(links.GetLink(index));
    }

    /// <summary>
    /// Decides whether the "Follow" tile is shown, so that it doesn't lead to an empty list.
    /// </summary>
    public static bool HasAnyPage(SettingPanelLinks links) => Pages.Any(page => links.GetLink(page.LinkNumber) is not null);
}
