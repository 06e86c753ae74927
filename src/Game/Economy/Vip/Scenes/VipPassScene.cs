/*
 * Buys the weekly pass, and then checks that the panel sells no second one. The steps build on
 * each other: the purchase pays 1575 coins, and the last check expects that same sum after another
 * press of the main button.
 */
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.Economy;

public sealed class VipPassScene : EconomyScene
{
    protected override void Build()
    {
        var pass = Plug(new VipPassFeature()).Pass!;
        var panel = OpenFromSide<Vexo_VIPPassUIPanel>(VipPassFeature.ButtonName);
        var coinsBefore = Coins;
        // The weekly pass pays 1500 coins at once, and 75 on each day.
        const int coinsOfFirstDay = 1500 + 75;

        Step("look at the weekly pass", () => Click(panel.SideButtons[VipOfferType.Weekly]));
        Step("get it", () => Click(panel.panelPurchaseButton));
        Step("take the cart and the chest", SkipShows);
        Expect("the pass runs, and has paid for the first day", () => pass.IsVIPOfferPurchased && Coins == coinsBefore + coinsOfFirstDay);
        // The lambdas share this variable, so the steps below look at the newly opened panel.
        Step("open it again", () => panel = OpenFromSide<Vexo_VIPPassUIPanel>(VipPassFeature.ButtonName));
        Expect("the badge is no longer promised for some days from today", () =>
            panel.Tree().OfType<Label>().Any(label => label.Text == "VIP badge beside your name"));
        // It is the buttons' parents that must be hidden, the weekly one's included.
        Expect("the other kinds can't be chosen", () => panel.SideButtons.Values.All(button => button.Parent is { IsVisible: false }));
        Step("press the main button", () => Click(panel.panelPurchaseButton));
        Expect("it shows the running kind, and sells no second pass", () =>
            panel.CurrentOfferType == VipOfferType.Weekly && Coins == coinsBefore + coinsOfFirstDay);
    }
}
