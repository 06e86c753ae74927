/*
 * Opens a sale of six boxes, claims the first, and checks that the coins are unchanged and the
 * button works again.
 */
using Dornapel.Game.Foundation;
using static Dornapel.Game.Foundation.RewardTypes;

namespace Dornapel.Game.Economy;

public sealed class SaleBoxesScene : EconomyScene
{
    protected override void Build()
    {
        RewardList Box(int amount, RewardTypes booster) => [new(Coin, 100 * amount), new(booster, amount)];
        var coinsBefore = Coins;
        var menu = Ui.Open(new SaleOfferMenuScript(
            Ui, [Box(1, TapBreaker), Box(2, CrossCutter), Box(3, GasBurst), Box(4, PowerGlove), Box(6, FlyingWhisk), Box(7, TNTAndKnife)]));

        Step("claim the first box", () => Click(menu.FirstButton));
        // The button is enabled again only after 1.7 seconds: 0.7 for the flight of the rewards,
        // then 0.5 to shrink the box and 0.5 to grow it.
        LetTimePass("let it come back");
        Expect("it is only for show: it has paid nothing, and can be claimed again", () =>
            menu.FirstButton.IsEnabled && Coins == coinsBefore);
    }
}
