/*
 * Tries the click effects of buttons, a row of three tabs, and the rules for what counts as a
 * press. The bouncing buttons are clicked together and must get back their normal stretch. The
 * trophy adds to one counter through three steps, and the counter is checked once, at the end.
 */
using Dornapel.Platform.Input;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.UI.Scenes;

public sealed class ButtonEffectsScene : UiScene
{
    protected override void Build()
    {
        var bouncing = Enum.GetValues<NewButtonClickEffectScript.ClickEffectType>()
            .Select(shape => new TextButton(Stage, Tint.Blue, $"{shape}", 440).WithClickEffect(Ui, shape)).ToList<Button>();
        foreach (var size in Enum.GetValues<ClickAnimation.Sizes>())
        {
            var button = new TextButton(Stage, Tint.Green, $"{size}", 280);
            bouncing.Add(button);
            button.BumpWith(button, size);
        }
        var presses = 0;
        var chosen = 0;
        var trophy = new SpriteButton(Ui.Art["ui/Trophy"]) { Name = "Trophy", Size = new(220) };
        trophy.Pressed += () => presses++;
        var tabs = new[] { "Home", "Shop", "Team" }.Select(name => (
            Off: (Button)new SpriteButton(Ui.Art[$"ui/{name}"]) { Name = name, Size = new(120) },
            On: (Node)new Sprite(Ui.Art[$"ui/{name}"]) { Size = new(190) })).ToList();
        // Tabs are numbered from 0 in the order of the list, so the shop reports 1.
        new Vexo_ButtonTab(tabs).OnSelectButton += number => chosen = number;
        var tabRow = new Row(Gap.Large, tabs.SelectMany(tab => new[] { tab.Off, tab.On }));
        Add(new Column(Gap.Huge, new Row(Gap.Medium, bouncing) { Width = 960, Wraps = true }, trophy, tabRow), 540, 960);

        Step("press all bouncing buttons while the game is paused", () =>
        {
            // An effect that ran on the game clock would stand still now and leave its button
            // stretched. The speed isn't set back here, so the later steps run under the same
            // condition.
            Stage.Clocks.Game.Speed = 0;
            bouncing.ForEach(Click);
        });
        Expect("they have their size again", () => bouncing.TrueForAll(button => button.Stretch == new System.Numerics.Vector2(1)));
        Step("choose the shop", () => Click(tabs[1].Off));
        // The comparison of two tabs compares both of their nodes, so it is true for the shop
        // alone, and its On picture must be the only visible one.
        Expect("only the shop looks chosen", () => chosen == 1 && tabs.TrueForAll(tab => tab.On.IsVisible == (tab == tabs[1])));
        Step("slide off the trophy and back", () =>
        {
            Point(PointerPhase.Down, MiddleOf(trophy));
            // The default point is (0, 0), away from the trophy. The release comes after the
            // return, so this press counts.
            Point(PointerPhase.Move, default);
            Point(PointerPhase.Up, MiddleOf(trophy));
        });
        Step("cancel a press", () =>
        {
            Point(PointerPhase.Down, MiddleOf(trophy));
            // The touch is dropped between down and up, so the release has no press to complete.
            Input.InvalidateTouch();
            Point(PointerPhase.Up, MiddleOf(trophy));
        });
        Step("disable the trophy and press it", () =>
        {
            trophy.DisableButton();
            Click(trophy);
        });
        Expect("only the press that slid off and back counted", () => presses == 1);
    }
}
