/*
 * Opens an exclusive bundle from its side button, takes it and checks the coins.
 */
namespace Dornapel.Game.Economy;

public sealed class StarterBundleScene : EconomyScene
{
    protected override void Build()
    {
        Plug(new StarterBundlesFeature());
        var panel = OpenFromSide<OfferPanel>(StarterBundlesFeature.ButtonName(PackKind.Exclusive));
        var coinsBefore = Coins;

        Step("get it", () => Click(panel.GetButton));
        // The pack is drawn at random, so either sum is right.
        Expect("the player gets the coins of one of the two exclusive packs", () =>
            Coins - coinsBefore is 3500 or 3000 && !panel.IsOpen);
    }
}
