/*
 * Opens a card with each popup animation in turn and closes it by a press beside it. Once open,
 * the card must rest in the middle, whatever way it came in.
 */
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.UI.Scenes;

public sealed class PopupAnimationsScene : UiScene
{
    protected override void Build()
    {
        // Pop is the default animation.
        var card = Ui.Open(new Card(Ui, $"{SelectPopupAnimation.Pop}"));
        // The card is 600 high around 960, so it reaches from 660 to 1260, and a click at 100 is
        // beside it.
        var beside = Add(new Node(), 540, 100);
        Step("press beside it", () => Click(beside));
        foreach (var animation in Enum.GetValues<SelectPopupAnimation>())
        {
            Step($"open a card by {animation}", () => card = Ui.Open(new Card(Ui, $"{animation}") { PopupAnim = animation }));
            Expect("it is in the middle, at full size", () => card.Body is { Scale: 1, Opacity: 1, X: 540, Y: 960 });
            Step("press beside it", () => Click(beside));
            // An open panel is both in the list and on the layer, and both must have let go of it.
            Expect("nothing is left of it", () => Ui.Panels.Count == 0 && Ui.PanelLayer.Children.Count == 0);
        }
    }

    private sealed class Card : Popup
    {
        public Card(Ui ui, string name)
            : base(ui, new Column(Gap.None) { Ground = ui.Art["ui/PanelFrame"], Size = new(900, 600), Place = new(540, 960) })
        {
            ClosesOnPressBeside = true;
            Body.Add(new Heading(Stage.Lettering, name, TypeSize.Title, Ink.Berry));
        }
    }
}
