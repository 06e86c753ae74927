/*
 * Shows controls that hold a value, and checks that clicks, drags and typing change it. Build
 * places them and records steps, whose lambdas capture the controls and the entered text and read
 * them only when a step runs or is checked. The last step edits the name that the step before it
 * has typed, so the two must run in this order.
 */
using Dornapel.Platform.Input;

namespace Dornapel.Platform.Interface.Scenes;

public sealed class ControlsScene : SmallScene
{
    protected override void Build()
    {
        var toggle = Add(new Toggle(Stage) { Name = "Off" }, 300, 300);
        Add(new Toggle(Stage) { Name = "On", IsOn = true }, 540, 300);
        Add(new Toggle(Stage) { Name = "Fixed", IsOn = true, IsEnabled = false }, 780, 300);
        var slider = Add(new Slider(Stage, 700) { Name = "Slider", Value = 0.3f }, 540, 480);
        var bar = Add(new ProgressBar(Stage, 700) { Name = "Bar", Value = 0.02f, Text = "1/50" }, 540, 640);
        var tabs = Add(new Tabs(Stage, 860, "Players", "Teams", "My friends"), 540, 800);
        var team = Add(new TextField(Stage, 760, "Name of the team", limit: 12), 540, 980);
        var entered = "";
        team.Entered += text => entered = text;

        Step("switch on", () => Click(toggle));
        Expect("it is on", () => toggle.IsOn);
        // The drag starts in the middle, so 350 is enough to reach the end of a slider 700 wide.
        // The rest checks that the value stops at 1.
        Step("drag the slider to its end and beyond", () => Drag(slider, 600, 0));
        Expect("it stands at the end", () => slider.Value == 1);
        Step("fill the bar up to 41 of 50", () =>
        {
            // Text and value are set separately and have to agree: 41 / 50 = 0.82.
            bar.Text = "41/50";
            _ = bar.FillTo(0.82f, 0.6);
        });
        Expect("it stands at 41 of 50", () => bar.Value == 0.82f);
        Step("choose Teams", () => Click(tabs.Children[1]));
        Expect("it is chosen", () => tabs.Chosen == 1);
        Step("write a name that is too long", () =>
        {
            Click(team);
            Type("Sugar 👩‍🍳 Bakers");
        });
        // "Sugar" and a space make 6, the baker 7, the next space 8, and "Bake" 12. The baker
        // consists of several chars, so counting those would cut the name earlier.
        Expect("twelve letters fit, the baker counts as one", () => team.Text == "Sugar 👩‍🍳 Bake");
        Step("take two letters away, press Enter", () => Type(Key.Backspace, Key.Backspace, Key.Enter));
        Expect("the name is entered", () => entered == "Sugar 👩‍🍳 Ba");
    }
}
