/*
 * Adds tester actions to the app's sockets, each of which drives the ad services directly when it
 * is run. Actions for network trouble follow only if the provider uses the bakery network.
 */
using Dornapel.Game.AdsAnalytics;

namespace Dornapel.Game.App;

/// <summary>The tester actions for advertisements.</summary>
internal static class AdsTesting
{
    public static void PlugInto(GameApp app, AdsConsentController consent, BubbleAdController bubbles)
    {
        var ui = app.Ui;
        var ads = app.Ads;
        Add("Show or hide the state of all ads", () =>
        {
            // The cover layer itself records whether the view is open, so a second run removes it.
            if (ui.CoverLayer.Children.OfType<AdCheckerView>().FirstOrDefault() is { } shown) shown.Remove();
            else ui.CoverLayer.Add(new AdCheckerView(ui, ads));
        });
        Add("Load the interstitial", ads.Interstitials._Cheat_TimeToLoadAd);
        Add("Show banner", () => ads.ShowBannerAD(BannerAdPoss.Bottom, BannedAdPopupTypes.Initial));
        Add("Hide banner", ads.HideStartBannerAD);
        Add("Send a bubble", bubbles.ShowAdBubble);
        Add("Forget consent", consent.ResetConsentInformation);
        // Without a provider on this network, the actions above still remain.
        if (ads.Provider is not { Network: BakeryAdNetwork network } provider) return;
        foreach (var trouble in Enum.GetValues<NetworkTrouble>())
        {
            Add($"Network trouble: {trouble}", () =>
            {
                network.Trouble = trouble;
                // Reloads only after the trouble is set, so that the new request meets it.
                provider.Rewarded.ReloadRewardedAd();
            });
        }

        void Add(string name, Action run) => app.Sockets.TesterActions.Add(new("Ads", name, run));
    }
}
