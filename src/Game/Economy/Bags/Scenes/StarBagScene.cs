namespace Dornapel.Game.Economy;

public sealed class StarBagScene : EconomyScene
{
    protected override void Build()
    {
        var rules = Plug(new StarBagFeature()).Bag!;
        rules.AddStars(23);
        var bag = OpenFromSide<StarBagGiftScript>(StarBagFeature.ButtonName);
        PassTime(1.5);
        bag.Advance();

        Expect("it is open and paid, and the spare stars are kept", () => bag.IsOpened && Coins == 600 && rules.CurrentArchivedStar == 3);
        Step("double it", () => Click(bag.WatchadBtn));
        Expect("the doubled amounts are shown", () => Coins == 700 && bag.Gifts[1].Amount.Text == "200");
        Step("let them fly", () => PassTime(1));
        Expect("it is gone", () => Ui.Panels.Count == 0);
    }
}
