using System.Numerics;
using Dornapel.Game.UI;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

namespace Dornapel.Game.Home;

/// <summary>The looks of one spot. A pick shows in the room at once; Done stores it.</summary>
public sealed class TaskChoiceSelectionUI : Popup
{
    private const float SelectedScale = 1.05f;

    public IReadOnlyList<Button> ChoiceItems { get; }
    public Button DoneButton { get; }

    /// <summary>Only there when the player chooses again.</summary>
    public Button? CancelButton { get; }

    /// <summary>-1 until there is a pick.</summary>
    public int SelectedChoiceIndex { get; private set; } = -1;

    private readonly DecorationObject spot;
    private readonly DecorationSaveSystem save;
    private readonly Sprite tick;
    private int? confirmed;

    /// <param name="then">Hears once what was confirmed; null when the player has given up.</param>
    public TaskChoiceSelectionUI(
        Ui ui, DecorationSaveSystem save, AreaContent content, DecorationObject spot, bool mayClose, Action<int?> then)
        : base(ui)
    {
        (this.spot, this.save, Name, Dark.IsVisible) = (spot, save, "Choice", false);
        (Animation, AnimationDuration) = (SelectPopupAnimation.Fade, 0.25);
        Body.Add(new Ribbon(ui, Texts.NameOf(spot.Task)) { Place = new(540, 124), Widest = 820 });

        // What stands low in the room would be hidden by a tray at the foot.
        var tray = Body.Add(new Panel(ui.Art["ui/PanelFrame"]) { Size = new(1000, 400), Place = new(540, spot.Spot.Y < 600 ? 470 : 1622) });
        ChoiceItems = [.. Enumerable.Range(0, spot.Task.ChoiceCount).Select(Item)];
        tick = ui.Picture("ui/Checkmark", 104);
        Life.AtEnd(tick.Remove);
        DoneButton = tray.Add(ui.MainButton(Texts["Rooms/Done"], OnDoneButtonClicked, 420));
        (DoneButton.Place, DoneButton.IsEnabled) = (new(500, 404), false);
        if (mayClose) (CancelButton = tray.Add(ui.CloseButton(Close))).Place = new(156, 400);
        Closed += () => then(confirmed);

        Button Item(int choice)
        {
            var place = new Vector2(500 + 296 * (choice - (spot.Task.ChoiceCount - 1) / 2f), 186);
            var item = tray.Add(new Button(ui.Art["ui/Slot"])
            { Name = $"Option {choice + 1}", Size = new(264), Place = place, Corner = 50 });
            item.Content.Add(new Thumb(ui.Art, content, spot.Task, choice, 204, 30));
            item.Pressed += () => SelectChoice(choice);
            return item;
        }
    }

    protected override void Opened()
    {
        var saved = save.GetSelectedChoice(spot.Task.Room, spot.Task.LocalNo);
        if (saved >= 0 && saved < ChoiceItems.Count) SelectChoice(saved);
    }

    protected override void ComeIn()
    {
        base.ComeIn();
        foreach (var (number, item) in ChoiceItems.Index())
        {
            item.Scale = 0;
            item.Begin().Wait(number * 0.05).Grow(number == SelectedChoiceIndex ? SelectedScale : 1, 0.3, AutoEase.BackOut);
        }
    }

    // What has been paid for can't be given back: Escape takes the look that is shown.
    protected override void Back()
    {
        if (CancelButton is null) OnDoneButtonClicked();
        Close();
    }

    private void SelectChoice(int choice)
    {
        SelectedChoiceIndex = choice;
        foreach (var (number, item) in ChoiceItems.Index())
        {
            item.Face = Ui.Art[number == choice ? "ui/SlotChosen" : "ui/Slot"];
            if (number == choice) item.Begin().PunchScale(SelectedScale, 0.05f, 0.2);
            else item.Grow(1, 0.2);
        }

        ChoiceItems[choice].Add(tick);
        (tick.Place, tick.Scale, DoneButton.IsEnabled) = (new(236, 24), 1.8f, true);
        tick.Shrink(1, 0.2, AutoEase.BackOut);
        spot.Preview(choice);
    }

    private void OnDoneButtonClicked()
    {
        if (SelectedChoiceIndex < 0) return;
        save.SetSelectedChoice(spot.Task.Room, spot.Task.LocalNo, (confirmed = SelectedChoiceIndex).Value);
        save.SaveArea(spot.Task.Room);
        Close();
    }
}
