/*
 * Buys a pack with a double click, then tries to buy another without coins. It checks that the
 * first offer charges once and calls back once, and that the second leads to the shop without a
 * purchase.
 */
using Dornapel.Game.App;
using Dornapel.Game.Foundation;
using Dornapel.Game.PlayerData;

namespace Dornapel.Game.Economy.Scenes;

public sealed class NotEnoughBoosterScene : AppScene
{
    protected override void Build()
    {
        var feature = App.Plug(new BoosterOfferFeature());
        var purchases = 0;
        var shopVisits = 0;
        App.Doors.Lead(Door.Shop, _ => shopVisits++);
        // The player gets exactly the price of one pack, so the first purchase leaves 0 coins and
        // the second must fail.
        Game.MyDB.SaveRewardData(RewardTypes.Coin, Booster.Of(Match3BoosterType.TapBreaker)!.Price);
        var offer = Open();

        Step("double click on the price", () =>
        {
            Click(offer.BuyButton);
            Click(offer.BuyButton);
        });
        Step("let the boosters land", () => AdvanceTime(3));
        Expect("only one pack is bought", () => purchases == 1 && !offer.IsOpen && Game.MyDB.GetRewardData(RewardTypes.Coin) == 0);
        // The first offer has closed, so the later steps need the new one in the same variable.
        Step("want more", () => offer = Open());
        Step("press the price with too few coins", () => Click(offer.BuyButton));
        Expect("the shop takes its place", () => shopVisits == 1 && purchases == 1 && !offer.IsOpen);

        NotEnoughBooster Open() => feature.OpenNotEnoughBooster(Match3BoosterType.TapBreaker, () => purchases++);
    }
}
