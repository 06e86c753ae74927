using Dornapel.Game.UI;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

namespace Dornapel.Game.Home;

/// <summary>
/// A simple list of all rooms of a mode. While it is scrolled, buttons for up and down appear. Each jumps to the current room if that
/// lies in its direction, and otherwise to the top or the bottom of the list.
/// </summary>
public sealed class AreaTabHandler : Dialog
{
    private const double MoveTime = 1;
    private const double ButtonsVisibleTime = 4;

    public ScrollView ScrollRect { get; }
    public IReadOnlyList<AreaTabController> AllAreaTabs { get; }

    public Button TopButton { get; }
    public Button BottomButton { get; }

    private readonly Node? currentTab;

    public AreaTabHandler(Ui ui, IReadOnlyList<AreaTabController.Tab> tabs, int currentArea, Action<int> download)
        : base(ui, ui.Texts["Rooms/All"], width: 1000)
    {
        AllAreaTabs = [.. tabs.Select(tab => new AreaTabController(ui, tab, currentArea, download))];
        currentTab = AllAreaTabs.Where((_, index) => tabs[index].TabAreaNo == currentArea).FirstOrDefault();
        ScrollRect = ui.Scroll(AllAreaTabs);
        var well = ui.Well(Theme, ScrollRect);
        well.Height = 1100;
        Content.Put(well);
        TopButton = AddJumpButton("Up", -1);
        BottomButton = AddJumpButton("Down", 1);

        var offset = 0f;
        var movedAt = double.NegativeInfinity;
        // This also runs while the list rests, to hide the buttons again.
        ui.Follow(this, VerticaleValueChanged);

        void VerticaleValueChanged()
        {
            if (ScrollRect.Offset != offset)
            {
                offset = ScrollRect.Offset;
                movedAt = Clock.Now;
            }
            var hasMovedLately = Clock.Now < movedAt + ButtonsVisibleTime;
            TopButton.IsVisible = hasMovedLately && offset > 1;
            BottomButton.IsVisible = hasMovedLately && offset < ScrollRect.End - 1;
        }

        Button AddJumpButton(string name, int direction)
        {
            var button = well.Add(ui.RoundButton(name, "ui/Arrow", () => MoveTo(direction)));
            button.Floats = true;
            button.Anchor = new(0.5f, (direction + 1) / 2f);
            button.Y = -70 * direction;
            button.Content.Children[0].Turn = -90 * direction;
            return button;
        }
    }

    /// <summary>Lists the rooms of the current mode. Starting a download closes the list.</summary>
    public static AreaTabHandler Open(Ui ui, RoomsFeature rooms)
    {
        var areas = rooms.Areas;
        var (mode, current) = rooms.Areas.Save.CurrentAreaId;
        var sprites = AreaTabSpritesBundle.Of(areas.CharactersInfoHolder, mode, ui.Art);
        var numbers = Enumerable.Range(1, areas.AreaManager.GetMaxAreaCount(mode));
        AreaTabHandler list = null!;
        list = new(ui, [.. numbers.Select(TabOf)], current, Download);
        return ui.Open(list);

        void Download(int number)
        {
            list.Close();
            rooms.Downloads?.CheckAndStartSpecificAreaDownloadArea(new(mode, number));
        }

        AreaTabController.Tab TabOf(int number)
        {
            var area = new AreaId(mode, number);
            var look = sprites.GetAreaSpriteData(number);
            var roomIndex = number - 1;
            return new(
                number, look?.AreaName ?? "Episode", look?.AreaSprite ?? "story/EpisodesIcon",
                areas.TaskManager.GetAreaTaskProgress(area) / 100, areas.AreaManager.IsAreaAvailable(area),
                CanUpdateAreaInfo: rooms.Downloads?.IsAreaUpdateAvalible(area) ?? false,
                Friends: () => rooms.FriendsInArea?.Invoke(roomIndex));
        }
    }

    /// <summary>Scrolls a row to the top of the view, as far as the list allows.</summary>
    public void SnapTo(Node tab) => ScrollRect.Offset = Math.Clamp(tab.Y - tab.Height * tab.Pivot.Y, 0, ScrollRect.End);

    /// <param name="direction">-1 for up, 1 for down.</param>
    private void MoveTo(int direction)
    {
        var currentAreaPos = Math.Clamp((currentTab?.Y ?? 0) - ScrollRect.Height / 2, 0, ScrollRect.End);
        var isRoomAhead = (currentAreaPos - ScrollRect.Offset) * direction > 1;
        var end = direction < 0 ? 0 : ScrollRect.End;
        ScrollRect.ScrollTo(isRoomAhead ? currentAreaPos : end, MoveTime);
    }
}
