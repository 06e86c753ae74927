using Dornapel.Game.App;
using Dornapel.Game.Foundation;
using Dornapel.Game.UI;
using Dornapel.Platform.Input;

namespace Dornapel.Game.Economy;

public class ShopScene : EconomyScene
{
    protected override void Build()
    {
        var shop = OpenShop();

        Step("get the first bundle", () => Click(shop.Cards[0].GetButton));
        Expect("it is granted, and the cart brings it", () => Coins == 4450 && Ui.Panels[^1] is Vexo_CommonPurchaseCartAnimation);
        Step("let the cart leave", SkipShows);
        Expect("the counter has counted", () => shop.ShopMenuGoldCointText.Value == 4450);
        Step("look into the backpack", () => Click(shop.BackpackButton));
        Step("press Escape", () => Type(Key.Escape));
        Expect("only the backpack has closed", () => Ui.Panels[^1] == shop);
    }

    protected ShopController OpenShop()
    {
        Game.MyDB.SaveRewardData(RewardTypes.Coin, 2450);
        if (App.Find<ShopFeature>() is null)
        {
            Plug(new ShopFeature());
            Plug(new FreeCoinsFeature());
        }
        App.Doors.Open(Door.Shop);
        return Front<ShopController>();
    }
}
