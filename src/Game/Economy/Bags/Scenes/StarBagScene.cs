/*
 * Opens a star bag that holds 23 stars and follows it through payment, doubling and departure.
 */
namespace Dornapel.Game.Economy;

public sealed class StarBagScene : EconomyScene
{
    protected override void Build()
    {
        var rules = Plug(new StarBagFeature()).Bag!;
        rules.AddStars(20 + 3); // The first bag needs 20.
        var coinsBefore = Coins;
        var bag = OpenFromSide<StarBagGiftScript>(StarBagFeature.ButtonName);
        // This is past the one second for which a new bag ignores presses.
        AdvanceTime(1.5);
        bag.HandlePress();

        Expect("it is open and paid, and the spare stars are kept", () =>
            bag.IsOpened && Coins == coinsBefore + 100 && rules.CurrentArchivedStar == 3);
        Step("double it", () => Click(bag.WatchadBtn));
        // Opening paid 100 and doubling pays 100 more, while the label shows the sum.
        Expect("its 100 coins are paid again, and shown as 200", () => Coins == coinsBefore + 2 * 100 && bag.Gifts[1].Amount.Text == "200");
        Step("let them fly", () => AdvanceTime(1));
        Expect("it is gone", () => Ui.Panels.Count == 0);
    }
}
