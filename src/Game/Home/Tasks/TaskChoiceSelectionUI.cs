using Dornapel.Game.UI;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.Home;

/// <summary>The looks of a spot. A selected look is shown in the room at once, and stored by the Done button.</summary>
public sealed class TaskChoiceSelectionUI : Popup
{
    /// <summary>A tray at the bottom of the screen covers whatever is below this height in the room, in room units.</summary>
    private const float HiddenBelow = 570;

    public IReadOnlyList<TaskChoiceItem> ChoiceItems { get; }
    public Button DoneButton { get; }

    /// <summary>Null if the player chooses for the first time, and can't cancel.</summary>
    public Button? CancelButton { get; }

    /// <summary>-1 until a look is selected.</summary>
    public int SelectedChoiceIndex { get; private set; } = -1;

    private readonly DecorationObject spot;
    private readonly DecorationSaveSystem save;
    private int? confirmed;

    /// <param name="onChoiceConfirmed">Receives the confirmed look exactly once, or null if none was confirmed.</param>
    public TaskChoiceSelectionUI(
        Ui ui, DecorationSaveSystem save, AreaContent content, DecorationObject spot, bool mayClose, Action<int?> onChoiceConfirmed)
        : base(ui)
    {
        this.spot = spot;
        this.save = save;
        Name = "Choice";
        BlackBG.IsVisible = false;
        FadeSeconds = 0.3;
        Body.Add(new Ribbon(ui, Texts.NameOf(spot.Task)) { Place = new(540, 124), MaxWidth = 820 });

        var choiceContainer = Body.Add(new Panel(ui.Art["ui/PanelFrame"]) { Size = new(1000, 400) });
        // The tray goes to the top if it would otherwise hide more than a sixth of the spot. In a room, y counts upward.
        var spotBottom = spot.Spot.Y - spot.Spot.Height / 2;
        var hiddenHeight = HiddenBelow - spotBottom;
        var isTrayAtTop = hiddenHeight > spot.Spot.Height / 6;
        choiceContainer.Place = new(540, isTrayAtTop ? 470 : 1622);
        ChoiceItems = [.. Enumerable.Range(0, spot.Task.ChoiceCount).Select(Item)];
        DoneButton = choiceContainer.Add(ui.MainButton(Texts["Rooms/Done"], OnDoneButtonClicked, 420));
        DoneButton.Place = new(500, 404);
        DoneButton.IsEnabled = false;
        if (mayClose)
        {
            CancelButton = choiceContainer.Add(ui.CloseButton(Close));
            CancelButton.Place = new(156, 400);
        }

        Closed += () => onChoiceConfirmed(confirmed);

        TaskChoiceItem Item(int choice)
        {
            var item = choiceContainer.Add(new TaskChoiceItem(ui, content, spot.Task, choice));
            item.Place = new(500 + 296 * (choice - (spot.Task.ChoiceCount - 1) / 2f), 186);
            item.Pressed += () => SelectChoice(choice);
            return item;
        }
    }

    protected override void Opened()
    {
        var saved = save.GetSelectedChoice(spot.Task.Room, spot.Task.LocalNo);
        if (saved >= 0 && saved < ChoiceItems.Count) SelectChoice(saved);
    }

    protected override void InAnimation()
    {
        base.InAnimation();
        foreach (var item in ChoiceItems) item.PopIn();
    }

    protected override double OutEffectAnim() => Body.FadeOut(0.2).Length;

    // The first time, the task has just been paid for and needs a look. So Escape confirms the selected look. If there is none, the caller
    // takes the first look.
    protected override void OnTryClose()
    {
        if (CancelButton is null && SelectedChoiceIndex >= 0) OnDoneButtonClicked();
        else Close();
    }

    private void SelectChoice(int choice)
    {
        SelectedChoiceIndex = choice;
        DoneButton.IsEnabled = true;
        foreach (var item in ChoiceItems) item.SetSelected(item.ChoiceIndex == choice);
        spot.ChoiceShowTask(choice);
    }

    private void OnDoneButtonClicked()
    {
        if (SelectedChoiceIndex < 0) return;
        confirmed = SelectedChoiceIndex;
        save.SetSelectedChoice(spot.Task.Room, spot.Task.LocalNo, SelectedChoiceIndex);
        save.SaveArea(spot.Task.Room);
        Stage.Sound("xmassPassSparkle");
        Close();
    }
}
