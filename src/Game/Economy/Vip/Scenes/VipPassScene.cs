namespace Dornapel.Game.Economy;

public sealed class VipPassScene : EconomyScene
{
    protected override void Build()
    {
        var pass = Plug(new VipPassFeature()).Pass!;
        var panel = OpenFromSide<Vexo_VIPPassUIPanel>(VipPassFeature.ButtonName);

        Step("look at the weekly pass", () => Click(panel.SideButtons[VipOfferType.Weekly]));
        Step("get it", () => Click(panel.panelPurchaseButton));
        Step("take the cart and the chest", SkipShows);
        Expect("it runs, and the first day is paid", () => pass.IsVIPOfferPurchased && Coins == 500 + 1500 + 75);
        Step("open it again", () => panel = OpenFromSide<Vexo_VIPPassUIPanel>(VipPassFeature.ButtonName));
        Expect("no other kind can be taken for it", () => panel.SideButtons.Values.All(button => button.Parent is { IsVisible: false }));
        Step("press its button", () => Click(panel.panelPurchaseButton));
        Expect("it shows the running kind, and sells no second pass", () => panel.CurrentOfferType == VipOfferType.Weekly && Coins == 2075);
    }
}
