/*
 * Plays through the one bubble that the Ui shares between its screens. Four buttons near the edges
 * open it with a message or a row of sweets, and the steps press them in turn. Each check compares
 * the middle of the bubble with the button that opened it.
 */
using Dornapel.Platform.Input;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.UI.Scenes;

public sealed class BubbleScene : UiScene
{
    protected override void Build()
    {
        var bubble = Ui.Bubble;
        var low = Thing("Lock", 130, 1500, thing => bubble.ShowMessageAt("This one opens when you have baked a little more.", thing));
        var high = Thing("Trophy", 540, 300, thing => bubble.Show(Sweets(), thing, entrance: BubbleEntrance.Unfold));
        var right = Thing("Calendar", 980, 900, thing => bubble.Show(Sweets(), thing, InfoPopUpLayoutType.VERTICAL));
        // With an infinite time, a press elsewhere doesn't close this bubble, so the last steps
        // need Escape.
        var left = Thing("Map", 100, 90, thing =>
            bubble.Show(Sweets(), thing, InfoPopUpLayoutType.VERTICAL, pressClosesAfter: double.PositiveInfinity));

        Step("press the lock", () => Click(low));
        // The lock is just 130 from the left edge. X above 0 means that the bubble's zero point
        // hasn't crossed that edge.
        Expect("the bubble is above the lock, inside the surface", () => MiddleOf(bubble).Y < low.Y && bubble.ToSurface(default).X > 0);
        Step("press the trophy", () => Click(high));
        // At 540 the trophy has room on both sides, so the bubble isn't pushed sideways and the
        // two X values can be equal.
        Expect("the bubble is below the trophy", () => bubble.IsShown && MiddleOf(bubble).Y > high.Y && MiddleOf(bubble).X == high.X);
        Step("press the calendar", () => Click(right));
        Expect("the bubble is to the left of the calendar", () => MiddleOf(bubble).X < right.X);
        Step("press anywhere", () => Click(Stage.Root));
        Expect("the bubble is gone", () => !bubble.IsVisible);
        Step("press the map, then anywhere", () =>
        {
            Click(left);
            Click(Stage.Root);
        });
        Expect("this bubble is still open, to the right of the map",
            () => bubble.IsShown && MiddleOf(bubble).X > left.X && bubble.ToSurface(default).Y > 0);
        Step("Escape", () => Type(Key.Escape));
        Expect("the bubble is gone", () => !bubble.IsVisible);
    }

    private SpriteButton Thing(string name, float x, float y, Action<Node> tell)
    {
        var thing = Add(new SpriteButton(Ui.Art[$"ui/{name}"]) { Name = name, Size = new(140) }, x, y);
        // The button passes itself on, because the bubble needs the node that it belongs to.
        thing.Pressed += () => tell(thing);
        return thing;
    }

    private Row Sweets() =>
        new(Gap.Small, new[] { "Red", "Green", "Blue" }.Select(colour => new Sprite(Ui.Art[$"drops/{colour}Color"]) { Size = new(150) }));
}
