/*
 * Plays a festive bag through an early press, an opening press, a press on the open bag and the
 * collecting, then checks that the coins end at 500 + 80, so no extra press pays again.
 */
namespace Dornapel.Game.Economy;

public sealed class FestiveBagScene : EconomyScene
{
    protected override void Build()
    {
        Plug(new FestiveBagFeature());
        var bag = OpenFromSide<StarBagGiftScript>(FestiveBagFeature.ButtonName);
        // This is less than the one second for which a new bag ignores presses.
        AdvanceTime(0.5);
        bag.HandlePress();

        Expect("a press in its first second doesn't open it", () => !bag.IsOpened);
        Step("press it", () => Click(bag.Body));
        Step("press the open bag", () => Click(bag.Body));
        Expect("the gifts still wait", () => bag is { IsOpened: true, IsLeaving: false });
        Step("collect", () => Click(bag.CollectBtn));
        LetTimePass("let them fly");
        Expect("it is gone, and has paid once", () => Ui.Panels.Count == 0 && Coins == 500 + 80);
    }
}
