/*
 * Expands the shop to all its packs, then takes the free coins, which must add 20 to the balance
 * and open a chest.
 */
using Dornapel.Game.UI;
using Dornapel.Platform.Interface;

namespace Dornapel.Game.Economy;

public sealed class ShopMoreScene : ShopScene
{
    protected override void Build()
    {
        var shop = OpenShop();
        AdvanceTime(1);
        shop.SeeMoreOffers();
        AdvanceTime(1);
        // The button stands in the column of shelves, and that column's parent is the scroll view.
        var list = (ScrollView)shop.SeeMoreButton.Parent!.Parent!;
        list.Offset = 1040;

        Expect("all packs are there", () => shop.Cards.Count == 11 && !shop.SeeMoreButton.IsVisible);
        Step("open the offer of free coins", shop.HandleShowFreeCoinPack);
        Step("watch the advertisement", () => Click(Front<FreePackController>().WatchAdButton));
        Expect("it pays, and a chest shows it", () => Coins == StartCoins + 20 && Ui.Panels[^1] is Vexo_RewardChestClaimUI);
    }
}
