/*
 * Lays out buttons of different kinds and states, and checks with simulated clicks, drags and keys
 * when they act. Build only places them and records the steps, which run later in the order in
 * which they were added. Play and the button with 900 raise one shared counter that is never
 * reset, so the expected counts hold only if the earlier steps have run.
 */
using Dornapel.Platform.Input;
using Dornapel.Platform.Scene;

namespace Dornapel.Platform.Interface.Scenes;

public sealed class ButtonsScene : SmallScene
{
    protected override void Build()
    {
        var presses = 0;
        var play = Add(new TextButton(Stage, Tint.Green, "Play", 520, 160), 540, 300);
        play.Pressed += () => presses++;
        var buy = Add(new TextButton(Stage, Tint.Blue, "900", 380, icon: Stage.Gallery["rewards/Coin"]) { RestSeconds = 2 }, 300, 520);
        buy.Pressed += () => presses++;
        Add(new TextButton(Stage, Tint.Red, "Give up", 380), 760, 520);
        Add(new TextButton(Stage, Tint.Blue, "Not in this season", 380), 300, 700);
        Add(new TextButton(Stage, Tint.Green, "Closed", 380) { IsEnabled = false }, 760, 700);
        var round = Add(new Button(Stage.Gallery["ui/ButtonRound"]) { Name = "Round" }, 200, 880);
        round.Content.Add(new Sprite(Stage.Gallery["ui/Settings"]) { Size = new(72) });
        var slot = Add(new Button(Stage.Gallery["ui/Slot"]) { Name = "Slot", Size = new(236), Corner = 44 }, 540, 960);
        slot.Content.Add(new Sprite(Stage.Gallery["drops/Propeller"]) { Size = new(172) });
        var cross = Add(new Button(Stage.Gallery["ui/ButtonClose"]) { Name = "Close" }, 880, 880);
        cross.Pressed += cross.Remove;

        Step("press Play", () => Click(play));
        Expect("it has acted once", () => presses == 1);
        // The pointer goes down in the middle of Play and comes up 400 below it, well outside a
        // button 160 high.
        Step("press it and slide off", () => Drag(play, 0, 400));
        Expect("it has not acted again", () => presses == 1);
        Step("double click on 900", () =>
        {
            Click(buy);
            Click(buy);
        });
        // Play has left the counter at 1, and the first click here makes it 2. It would be 3 if
        // RestSeconds didn't hold back the second click.
        Expect("the second click was too soon", () => presses == 2);
        Step("press the cross, which takes itself away", () => Click(cross));
        Expect("it is gone", () => cross.Parent is null);
        Step("Tab, Enter", () => Type(Key.Tab, Key.Enter));
        Expect("Play has the focus and has acted", () => play.HasFocus && presses == 3);
    }
}
