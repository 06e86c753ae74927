using Dornapel.Game.UI;
using Dornapel.Platform.Interface;

namespace Dornapel.Game.Economy;

public sealed class ShopMoreScene : ShopScene
{
    protected override void Build()
    {
        var shop = OpenShop();
        PassTime(1);
        shop.SeeMoreOffers();
        PassTime(1);
        ((ScrollView)shop.SeeMoreButton.Parent!.Parent!).Offset = 1040;

        Expect("all packs are there", () => shop.Cards.Count == 11 && !shop.SeeMoreButton.IsVisible);
        Step("ask for coins for an advertisement", shop.HandleShowFreeCoinPack);
        Step("watch it", () => Click(Front<FreePackController>().WatchAdButton));
        Expect("it pays, and a chest shows it", () => Coins == 2470 && Ui.Panels[^1] is Vexo_RewardChestClaimUI);
    }
}
