/*
 * Shows one look as a slot with a thumbnail and a tick that marks the selection. The selection
 * screen calls SetSelected on all its items whenever a look is picked, and PopIn when the screen
 * appears. The tick's visibility doubles as the record of whether the item is selected.
 */
using Dornapel.Game.UI;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

namespace Dornapel.Game.Home;

/// <summary>One of the looks that a task offers, in its slot. The selected one is slightly larger, and has a tick.</summary>
public sealed class TaskChoiceItem : Button
{
    private const float SelectedScale = 1.05f;
    private const double AnimationDuration = 0.2;

    public int ChoiceIndex { get; }

    private readonly Ui ui;
    private readonly Sprite selectedIndicator;

    public TaskChoiceItem(Ui ui, AreaContent content, TaskData task, int choiceIndex) : base(ui.Art["ui/Slot"])
    {
        this.ui = ui;
        ChoiceIndex = choiceIndex;
        Name = $"Option {choiceIndex + 1}";
        Size = new(264);
        Corner = 50;
        Content.Add(new Thumb(ui.Art, content, task, choiceIndex, side: 204, corner: 30));
        selectedIndicator = Add(ui.Picture("ui/Checkmark", 104));
        selectedIndicator.Place = new(236, 24);
        selectedIndicator.IsVisible = false;
    }

    /// <summary>Appears a moment after the item before it.</summary>
    public void PopIn()
    {
        Scale = 0;
        // Each item starts 0.05 seconds after its neighbour: index 2 waits 0.1 seconds. An item
        // that is already selected grows to its larger size, so the entrance doesn't undo the
        // selection.
        Begin().Wait(ChoiceIndex * 0.05).Grow(selectedIndicator.IsVisible ? SelectedScale : 1, 0.3, AutoEase.CubeOut);
    }

    public void SetSelected(bool isSelected)
    {
        Face = ui.Art[isSelected ? "ui/SlotChosen" : "ui/Slot"];
        selectedIndicator.IsVisible = isSelected;
        if (isSelected) PlaySelectAnimation();
        else PlayDeselectAnimation();
    }

    private void PlaySelectAnimation()
    {
        // The punch is a fifth of the enlargement: 0.05 * 0.2 = 0.01.
        Begin().PunchScale(SelectedScale, (SelectedScale - 1) * 0.2f, AnimationDuration);
        selectedIndicator.Scale = 1.8f;
        selectedIndicator.Shrink(1, AnimationDuration, AutoEase.BackOut);
    }

    private void PlayDeselectAnimation() => Shrink(1, AnimationDuration);
}
