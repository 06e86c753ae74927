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
    public Button TopButton { get; }
    public Button BottomButton { get; }

    private readonly Node? current;

    public AreaTabHandler(Ui ui, IReadOnlyList<AreaTabController.Tab> tabs, int currentArea, Action<int> download)
        : base(ui, ui.Texts["Rooms/All"])
    {
        var rows = tabs.Select(tab => new AreaTabController(ui, tab, currentArea, download)).ToList();
        current = rows.Where((_, number) => tabs[number].TabAreaNo == currentArea).FirstOrDefault();
        var well = ui.Well(Theme, ScrollRect = ui.Scroll(rows));
        well.Height = 1100;
        Content.Put(well);
        (TopButton, BottomButton) = (Jump("Up", -1), Jump("Down", 1));

        var (offset, movedAt) = (0f, double.NegativeInfinity);
        ui.Follow(this, () =>
        {
            if (ScrollRect.Offset != offset) (offset, movedAt) = (ScrollRect.Offset, Clock.Now);
            var isAwake = Clock.Now < movedAt + ButtonsStay;
            (TopButton.IsVisible, BottomButton.IsVisible) = (isAwake && offset > 1, isAwake && offset < ScrollRect.End - 1);
        });

        Button Jump(string name, int way)
        {
            var button = well.Add(ui.RoundButton(name, "ui/Arrow", () => MoveTo(way)));
            (button.Floats, button.Anchor, button.Y, button.Content.Children[0].Turn) =
                (true, new(0.5f, (way + 1) / 2f), -70 * way, -90 * way);
            return button;
        }
    }

    private void MoveTo(int way)
    {
        var stop = Math.Clamp((current?.Y ?? 0) - ScrollRect.Height / 2, 0, ScrollRect.End);
        ScrollRect.ScrollTo((stop - ScrollRect.Offset) * way > 1 ? stop : way < 0 ? 0 : ScrollRect.End, MoveTime);
    }
}
