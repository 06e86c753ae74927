/*
 * Tries a long and a short drop-down inside a dialog. The dialog stays open throughout, so a panel
 * count of 1 means that the list has closed and the dialog hasn't.
 */
using Dornapel.Platform.Input;
using Dornapel.Platform.Interface;

namespace Dornapel.Game.UI.Scenes;

public sealed class DropDownScene : UiScene
{
    protected override void Build()
    {
        var picked = new List<int>();
        var sweet = new DropDown(Ui, "Sweet", [new("Strawberry", "drops/RedColor"), new("Blueberry", "drops/BlueColor")], width: 440);
        Choice[] levels = [.. Enumerable.Range(1, 40).Select(number => new Choice($"{number * 10}"))];
        // Index 20 of the 40 levels is chosen, which reads "210".
        var level = new DropDown(Ui, "Level", levels, chosen: levels.Length / 2, width: 300);
        sweet.Picked += picked.Add;
        var dialog = Ui.Open(new Dialog(Ui, "Choose"));
        dialog.Content.Put(new Row(Gap.Medium, sweet, level), Ui.MainButton("Save"));

        Step("open the long list", () => Click(level));
        Step("Escape", () => Type(Key.Escape));
        Expect("only the list has closed", () => Ui.Panels.Count == 1 && level.Chosen == levels.Length / 2);
        Step("open the short list", () => Click(sweet));
        // The list is the panel opened last. With two choices, its last shown row is index 1, the
        // value expected in picked.
        Step("choose the second value", () =>
            Click(Ui.Panels[^1].Body.Children.OfType<Vexo_VerticleRecyclableScrollView<Column, int>>().Single().Shown.Last().Row));
        Expect("it is chosen", () => picked is [1] && Ui.Panels.Count == 1);
    }
}
