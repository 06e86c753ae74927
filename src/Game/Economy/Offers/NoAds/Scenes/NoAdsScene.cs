/*
 * Buys the ad-free game through its side button, and checks that the purchase is recorded and the
 * button hides.
 */
using Dornapel.Game.AdsAnalytics;

namespace Dornapel.Game.Economy;

public sealed class NoAdsScene : EconomyScene
{
    protected override void Build()
    {
        Plug(new NoAdsFeature());
        // The button shows only while there are unrequested ads, so the network must exist before
        // the panel is opened.
        App.Ads.MakeInstance(figures: new(), new BakeryAdNetwork(Ui, [AdType.Interstitial, AdType.RewardedVideo]));
        var panel = OpenFromSide<OfferPanel>(NoAdsFeature.ButtonName);

        Step("get it", () => Click(panel.GetButton));
        Expect("the ads and the button are gone", () =>
            Game.GameUtilities.IsPurchasedNoAds && App.Sockets.SideButtons.All[0].State() is null);
    }
}
