using Dornapel.Platform.Input;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.UI.Scenes;

public sealed class DialogScene : UiScene
{
    protected override void Build()
    {
        var presses = 0;
        var behind = Add(new TextButton(Stage, Tint.Blue, "Behind", 400), 540, 300);
        behind.Pressed += () => presses++;
        Dialog? first = null, second = null;
        var again = Add(new TextButton(Stage, Tint.Green, "Open", 400), 540, 1750);
        again.Pressed += () => first = Open("Level 27");

        Step("open it", () => Click(again));
        Step("press the button behind", () => Click(behind));
        Expect("it is out of reach", () => presses == 0);
        Step("open another one in front", () => second = Open("One more"));
        Step("Escape, twice at once", () => Type(Key.Escape, Key.Escape));
        Expect("only the one in front has closed", () => second!.Parent is null && first!.Parent is not null);
        Step("press the cross", () => Click(first!.Cross!));
        Expect("it is gone", () => first!.Parent is null);
        Step("press the button behind again", () => Click(behind));
        Expect("it answers", () => presses == 1);
    }

    private Dialog Open(string title)
    {
        var dialog = new Dialog(Ui, title, height: 700);
        dialog.Body.Add(new Label(Stage.Lettering, "Choose your boosters", 46) { Colour = Ink.Caramel, Place = new(450, 170) });
        var row = dialog.Body.Add(Grid.Row(24));
        row.Place = new(450, 330);
        foreach (var name in new[] { "TNTAndKnife", "FlyingWhisk", "MagicBowl" })
        {
            var slot = row.Add(new Button(Stage.Gallery["ui/Slot"]) { Name = "Slot", Size = new(236), Corner = 44 });
            slot.Content.Add(new Sprite(Stage.Gallery[$"rewards/{name}"]) { Size = new(172) });
        }
        dialog.Body.Add(new TextButton(Stage, Tint.Green, "Play", 520, 160) { Place = new(450, 570) }).Pressed += dialog.Close;
        Ui.Open(dialog);
        return dialog;
    }
}
