/*
 * Runs the panel animations on a card with four sweets and on four bars near the edges. The sweets
 * pop in, the card fades, closes and opens, and the bars slide out and in. Callbacks write to one
 * list, which shows that they came and in what order. The other checks look at the state in which
 * an animation leaves its nodes.
 */
using System.Numerics;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.UI.Scenes;

public sealed class PanelAnimationsScene : UiScene
{
    protected override void Build()
    {
        string[] colours = ["Red", "Green", "Blue", "Yellow"];
        List<Node> sweets = [.. colours.Select(name => new Sprite(Ui.Art[$"drops/{name}Color"]) { Size = new(170) })];
        var card = Add(new Row(Gap.Medium, sweets) { Ground = Ui.Art["ui/PanelFrame"], Padding = Gap.Huge }, 540, 960);
        // Each sweet has its own animation below that of the card, so closing and opening the card
        // includes the sweets.
        var popUp = new PopUpInOutAnimation(card) { SubChilds = [.. sweets.Select(sweet => new PopUpInOutAnimation(sweet))] };
        var bars = new List<(Node Node, Vector2 Home, SlideAnimation Slide)>();
        AddBar(SlideDirection.up, 540, 120);
        AddBar(SlideDirection.down, 540, 1800);
        AddBar(SlideDirection.left, 120, 500);
        AddBar(SlideDirection.right, 960, 500);
        var calledBack = new List<string>();
        var popInSeconds = 0.0;

        Step("grow the sweets", () => AnimateObjectsOnInit.AnimatePanelObjects(sweets));
        Step("pop them in one by one", () =>
        {
            var start = Stage.Clocks.Real.Now;
            card.OnPlayObjectsPopInAnimation(sweets, () =>
            {
                // Rounded, because the check compares doubles exactly. The last sweet starts after
                // 3 × 0.3 = 0.9 seconds and ends at 1.7.
                popInSeconds = Math.Round(Stage.Clocks.Real.Now - start, 3);
                calledBack.Add("sweets");
            });
        });
        // A second follows each step, so the fade begins while the sweets are still popping in,
        // and both must run side by side.
        Step("fade the card in", () => card.OnPlayImageFadeAnimation(0, 1, callback: () => calledBack.Add("card")));
        // The four sweets start 0.3 seconds apart, and each takes 0.8.
        Expect("both have called back on time", () => popInSeconds == 1.7 && calledBack is ["sweets", "card"]);
        Step("close the card", popUp.ClosePanel);
        Expect("it is hidden", () => !card.IsVisible && !popUp.IsAnimating);
        Step("open it", () => popUp.AnimateIn());
        Expect("everything is back", () => sweets.Append(card).All(node => node is { IsVisible: true, Scale: 1 }));
        Step("slide the bars out", () => Slide(moveOut: true));
        // The upper bar, for example, moves from 120 to 120 - 240 = -120.
        Expect("they have left the surface", () => bars.TrueForAll(bar => !Stage.Root.Covers(bar.Node.Place)));
        Step("slide in, out and in again, before any slide has ended", () =>
        {
            foreach (var moveOut in new[] { false, true, false })
            {
                Slide(moveOut);
                // The next slide takes over after 0.12 seconds, while the bar is between its two
                // places. If a slide took that point for the bar's home, the bar would end up in
                // the wrong place.
                AdvanceTime(0.12);
            }
        });
        Expect("each bar is back in its place", () => bars.TrueForAll(bar => bar.Node.Place == bar.Home));

        void AddBar(SlideDirection direction, float x, float y)
        {
            var bar = Add(new Sprite(Ui.Art["ui/Map"]) { Size = new(170) }, x, y);
            // The place is read before the first slide, so it is the true home.
            bars.Add((bar, bar.Place, new(bar, direction, slideDistance: 240)));
        }

        void Slide(bool moveOut) => bars.ForEach(bar => bar.Slide.PlaySlideAnimation(moveOut));
    }
}
