using Dornapel.Game.UI;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

namespace Dornapel.Game.Home;

/// <summary>
/// All rooms of a mode in one plain column. While it is scrolled, two buttons jump to the current room, and then to its ends.
/// </summary>
public sealed class AreaTabHandler : Dialog
{
    private const double MoveTime = 1;
    private const double ButtonsStay = 4;

    public ScrollView ScrollRect { get; }
    public IReadOnlyList<AreaTabController> AllAreaTabs { get; }

    public Button TopButton { get; }
    public Button BottomButton { get; }

    private readonly Node? current;

    public AreaTabHandler(Ui ui, IReadOnlyList<AreaTabController.Tab> tabs, int currentArea, Action<int> download)
        : base(ui, ui.Texts["Rooms/All"], width: 1000)
    {
        var rows = AllAreaTabs = [.. tabs.Select(tab => new AreaTabController(ui, tab, currentArea, download))];
        current = rows.Where((_, number) => tabs[number].TabAreaNo == currentArea).FirstOrDefault();
        var well = ui.Well(Theme, ScrollRect = ui.Scroll(rows));
        well.Height = 1100;
        Content.Put(well);
        TopButton = Jump("Up", -1);
        BottomButton = Jump("Down", 1);

        var offset = 0f;
        var movedAt = double.NegativeInfinity;
        ui.Follow(this, VerticaleValueChanged);

        void VerticaleValueChanged()
        {
            if (ScrollRect.Offset != offset)
            {
                offset = ScrollRect.Offset;
                movedAt = Clock.Now;
            }
            var isAwake = Clock.Now < movedAt + ButtonsStay;
            TopButton.IsVisible = isAwake && offset > 1;
            BottomButton.IsVisible = isAwake && offset < ScrollRect.End - 1;
        }

        Button Jump(string name, int way)
        {
            var button = well.Add(ui.RoundButton(name, "ui/Arrow", () => MoveTo(way)));
            button.Floats = true;
            button.Anchor = new(0.5f, (way + 1) / 2f);
            button.Y = -70 * way;
            button.Content.Children[0].Turn = -90 * way;
            return button;
        }
    }

    /// <summary>The rooms of the current mode, as they stand. A download closes the list.</summary>
    public static AreaTabHandler Open(Ui ui, RoomsFeature rooms)
    {
        var areas = rooms.Areas;
        var (mode, current) = rooms.Areas.Save.CurrentAreaId;
        var sprites = AreaTabSpritesBundle.Of(areas.CharactersInfoHolder, mode, ui.Art);
        AreaTabHandler list = null!;
        return list = ui.Open(new AreaTabHandler(
            ui, [.. Enumerable.Range(1, areas.AreaManager.GetMaxAreaCount(mode)).Select(TabOf)], current, number =>
            {
                list.Close();
                rooms.Downloads?.CheckAndStartSpecificAreaDownloadArea(new(mode, number));
            }));

        AreaTabController.Tab TabOf(int number)
        {
            var area = new AreaId(mode, number);
            var look = sprites.GetAreaSpriteData(number);
            return new(
                number, look?.AreaName ?? "Episode", look?.AreaSprite ?? "story/EpisodesIcon",
                areas.TaskManager.GetAreaTaskProgress(area) / 100, areas.AreaManager.IsAreaAvailable(area),
                CanUpdateAreaInfo: rooms.Downloads?.IsAreaUpdateAvalible(area) ?? false,
                Friends: () => rooms.FriendsInArea?.Invoke(number - 1));
        }
    }

    /// <summary>Puts a tab at the top of the view, as far as the column allows.</summary>
    public void SnapTo(Node tab) => ScrollRect.Offset = Math.Clamp(tab.Y - tab.Height * tab.Pivot.Y, 0, ScrollRect.End);

    private void MoveTo(int way)
    {
        var currentAreaPos = Math.Clamp((current?.Y ?? 0) - ScrollRect.Height / 2, 0, ScrollRect.End);
        var scrollPos = (currentAreaPos - ScrollRect.Offset) * way > 1 ? currentAreaPos : way < 0 ? 0 : ScrollRect.End;
        ScrollRect.ScrollTo(scrollPos, MoveTime);
    }
}
