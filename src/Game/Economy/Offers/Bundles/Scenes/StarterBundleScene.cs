namespace Dornapel.Game.Economy;

public sealed class StarterBundleScene : EconomyScene
{
    protected override void Build()
    {
        Plug(new StarterBundlesFeature());
        var panel = OpenFromSide<OfferPanel>(StarterBundlesFeature.ButtonName(PackKind.Exclusive));

        Step("get it", () => Click(panel.GetButton));
        Expect("one of the exclusive packs is paid", () => Coins is 3500 or 4000 && !panel.IsOpen);
    }
}
