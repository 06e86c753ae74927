namespace Dornapel.Game.Economy;

public sealed class ShopFreeScene : ShopScene
{
    protected override void Build()
    {
        // Five hours ago, the player visited the shop and took two packs: the one on the second card, and a heap of coins.
        OpenShop().Close();
        foreach (var pack in (string[])["Champian_bundle", "Coinbundle_2"]) new PackCooldowns(Game).Begin(pack);
        Game.Calendar.Jump(TimeSpan.FromHours(5));
        var shop = OpenShop();
        var bundle = shop.Cards[0].GetButton;
        var taken = shop.Cards[1].GetButton;

        Step("press a pack that was taken today", () => Click(taken));
        Expect("nothing is paid", () => Coins == StartCoins && !taken.IsEnabled);
        Step("get another", () => Click(bundle));
        Step("let the cart leave", SkipShows);
        Step("press it again", () => Click(bundle));
        Expect("it was paid once", () => Coins == StartCoins + 2000 && !bundle.IsEnabled);
        Step("come back tomorrow", () => Game.Calendar.Jump(TimeSpan.FromHours(24)));
        Step("look", () => AdvanceTime(1));
        Expect("both can be had again", () => bundle.IsEnabled && taken.IsEnabled);
    }
}
