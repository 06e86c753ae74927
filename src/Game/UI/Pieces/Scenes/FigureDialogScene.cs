/*
 * Fills a dialog with a figure, a countdown, pills and text, then lengthens the text to test how
 * the panel grows. The caption is kept in a variable because the steps change it after the dialog
 * is open.
 */
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.UI.Scenes;

public sealed class FigureDialogScene : UiScene
{
    protected override void Build()
    {
        var dialog = new Dialog(Ui, "Task Hunt", Theme.Green);
        var text = Ui.Caption("Win amazing rewards!");
        var task = Words.Join("Collect ", Words.Plain("20").Stressed(), " ", Words.Icon(Ui.Art["drops/Bomb"]));
        dialog.SetFigure("characters/ChefCheer", 560);
        dialog.AddHelp(DoNothing);
        dialog.Content.Put(
            new CountdownChip(Ui, Game.Calendar.Now.AddHours(52.5), ChipLook.Dark),
            new Pills(Ui, Theme.Green, new("Today", "ui/Calendar"), new("Prizes", "rewards/GiftBox")),
            Ui.Inset(Ui.Picture("drops/Bomb", 170), Ui.Picture("ui/HelpArrow", 100), Ui.Picture("rewards/MagicBowl", 170)),
            new Column(Gap.None, Ui.Text(task, TypeSize.Large), text),
            Ui.MainButton("Continue", dialog.Close));
        Ui.Open(dialog);
        // The height with the short text, against which the growth is measured. It is read after
        // the dialog has been opened and before any step changes the text.
        var height = dialog.Content.Height;

        Step("make the text longer", () => text.Text = string.Join(' ', Enumerable.Repeat("Win amazing rewards!", 5)));
        Expect("the panel has grown", () => dialog.Content.Height > height + 50);
        Step("make it far too long", () => text.Text = string.Join(' ', Enumerable.Repeat("Win amazing rewards!", 25)));
        // The content's size, taken as a point, is its bottom right corner, so this checks that
        // the lower edge is still on the stage.
        Expect("the panel still fits on the surface", () => dialog.Content.ToSurface(dialog.Content.Size).Y < Stage.Height);
    }
}
