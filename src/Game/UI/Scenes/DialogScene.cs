/*
 * Checks who gets the input when dialogs are stacked over a page with two buttons. An open dialog
 * keeps presses from the button behind it, Escape goes to the front dialog, and the cross closes
 * its own. At the end the page must work again.
 */
using Dornapel.Platform.Input;
using Dornapel.Platform.Interface;

namespace Dornapel.Game.UI.Scenes;

public sealed class DialogScene : UiScene
{
    protected override void Build()
    {
        var presses = 0;
        var behind = Add(new TextButton(Stage, Tint.Blue, "Behind", 400), 540, 300);
        behind.Pressed += () => presses++;
        var first = Open("Level 27");
        Dialog? second = null;
        var again = Add(new TextButton(Stage, Tint.Green, "Open", 400), 540, 1750);
        // The variable is replaced, so the last check looks at the new dialog and not at the one
        // that its cross has closed.
        again.Pressed += () => first = Open("Level 27");

        Step("press the button behind", () => Click(behind));
        Expect("the press doesn't reach it", () => presses == 0);
        Step("open another one in front", () => second = Open("One more"));
        // The second press must not pass on to the dialog behind.
        Step("Escape, twice at once", () => Type(Key.Escape, Key.Escape));
        Expect("only the front dialog has closed", () => second!.Parent is null && first.Parent is not null);
        Step("press the cross", () => Click(first.Cross!));
        Expect("the dialog is gone", () => first.Parent is null);
        Step("press the button behind again", () => Click(behind));
        Expect("the button works", () => presses == 1);
        Step("open the dialog again", () => Click(again));
        Expect("it is open", () => first.IsOpen);
    }

    private Dialog Open(string title)
    {
        var dialog = new Dialog(Ui, title);
        // The content is put in after the constructor, because the button needs the dialog's own
        // Close.
        dialog.Content.Put(
            Ui.Caption("Choose your boosters"),
            Ui.Inset(Ui.Picture("rewards/FlyingWhisk", 172), Ui.Picture("rewards/MagicBowl", 172)),
            Ui.MainButton("Play", dialog.Close));
        return Ui.Open(dialog);
    }
}
