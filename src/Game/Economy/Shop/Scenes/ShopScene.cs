/*
 * Buys a bundle in the shop, checks the balance and the counter, and checks that Escape closes
 * just the backpack on top. Derived scenes reuse OpenShop, which sets the balance and plugs in the
 * features.
 */
using Dornapel.Game.App;
using Dornapel.Game.Foundation;
using Dornapel.Game.UI;
using Dornapel.Platform.Input;

namespace Dornapel.Game.Economy;

public class ShopScene : EconomyScene
{
    protected const int StartCoins = 2450;

    protected override void Build()
    {
        var shop = OpenShop();
        const int newCoins = StartCoins + 2000;

        Step("get the first bundle", () => Click(shop.Cards[0].GetButton));
        Expect("it is granted, and the cart brings it", () => Coins == newCoins && Ui.Panels[^1] is Vexo_CommonPurchaseCartAnimation);
        Step("let the cart leave", SkipShows);
        Expect("the counter shows the new coins", () => shop.ShopMenuGoldCointText.Value == newCoins);
        Step("look into the backpack", () => Click(shop.BackpackButton));
        Step("press Escape", () => Type(Key.Escape));
        Expect("only the backpack has closed", () => Ui.Panels[^1] == shop);
    }

    protected ShopController OpenShop()
    {
        Game.MyDB.SaveRewardData(RewardTypes.Coin, StartCoins);
        // A scene may open the shop twice, and plugging the features in again would add their
        // tester actions and offers a second time.
        if (App.Find<ShopFeature>() is null)
        {
            Plug(new ShopFeature());
            Plug(new FreeCoinsFeature());
        }
        App.Doors.Open(Door.Shop);
        return Front<ShopController>();
    }
}
