/*
 * Shows the sections of a MoreAppsList, or a waiting, failed or empty view in their place. If the
 * list is already there, Opened draws it at once; otherwise Fetch shows the waiting view, and
 * ShowList runs when the download ends, whatever its outcome. The failed view's button leads back
 * to Fetch. Presses on the tiles go to onIconClick, so the caller decides which page opens.
 */
using Dornapel.Game.UI;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.App;

/// <summary>Shows the maker's other games in sections. A press on one opens its page.</summary>
public sealed class Vexo_MoreAppsPopup : Dialog
{
    private const float ItemWidth = 254;
    private const float MaxHeight = 800;

    private readonly MoreAppsList list;
    private readonly Action<AppData> onIconClick;
    private readonly Column page;

    public Vexo_MoreAppsPopup(Ui ui, MoreAppsList list, Action<AppData> onIconClick)
        : base(ui, ui.Texts["MoreApps/Title"], Theme.Purple, width: 940)
    {
        this.list = list;
        this.onIconClick = onIconClick;
        Name = "MoreApps";
        SetFigure(ui.InGlow("shell/Globe", 260), hiddenHeight: -70);
        page = Content.Add(new Column(Gap.None) { Height = MaxHeight, FillsWidth = true });
    }

    protected override void Opened()
    {
        if (list.Sections is null) Fetch();
        else ShowList();
    }

    private void Fetch()
    {
        page.Refill(StateView.Waiting(Ui));
        list.Fetch(ShowList);
    }

    private void ShowList()
    {
        // The download may end after the player has closed the popup.
        if (!IsOpen) return;
        page.Refill(list.Sections switch
        {
            null => new StateView(
                Ui, Ui.Picture("ui/NoConnection", 280), Texts["MoreApps/Failed"], button: Ui.Button(Texts["Button/TryAgain"], Fetch)),
            [] => StateView.Empty(Ui, Texts["MoreApps/None"]),
            var sections => Ui.Scroll(sections.SelectMany(section => new Node[]
            {
                Ui.Caption(section.Heading, TypeSize.Large),
                new Row(Gap.Small, section.Apps.Select(Vexo_MoreItemView)) { MaxPerLine = 3 },
            })),
        });
        // Only the sections stand in a ScrollView, so the other views leave the height alone.
        // Content 500 high shrinks the page to 500, while 1200 is held at 800 and scrolls.
        if (page.Children is [ScrollView { Content: var apps }]) page.Height = Math.Min(MaxHeight, apps.Height);
    }

    private Tile Vexo_MoreItemView(AppData app)
    {
        var tile = Ui.MenuTile(app.package_name, "shell/Globe", app.app_name, () => onIconClick(app), ItemWidth);
        var icon = tile.Inside.Children.OfType<Sprite>().First();
        var name = tile.Inside.Children.OfType<Label>().First();
        name.Wraps = true;
        name.Height = 96;
        tile.Height = 264;
        // A kept icon is set immediately. Otherwise the tile shows the globe until the download
        // arrives, and keeps it if that fails.
        list.FetchIcon(app, picture => icon.Picture = picture);
        return tile;
    }
}
