/*
 * Handle is the way in for each advertisement event, given as a format and what happened. React
 * first updates the game's state, signals and messages; then ResultOf and LabelOf translate the
 * event for analytics, and an opened advertisement is also counted and announced. An event may
 * pass through several of these steps or through none, as each switch ignores the pairs it doesn't
 * name. The signal OnAdHideShow is raised with true when a full-screen advertisement opens and
 * with false when it closes or its content fails, so both ends must stay in step.
 */
using Dornapel.Game.Foundation;
using Dornapel.Game.UI;

namespace Dornapel.Game.AdsAnalytics;

/// <summary>Turns the provider's events into reports, signals for other rooms, and messages to the player.</summary>
internal sealed class AdReports(Ui ui, Analytics analytics, AdsProvider provider)
{
    /// <summary>The seconds by which a rewarded advertisement postpones an interstitial that is due soon.</summary>
    private const int InterstitialDelay = 30;

    /// <summary>
    /// An interstitial due in fewer seconds than this is postponed after a reward.
    /// </summary>
    private const int DueSoonSeconds = 60;

    private Vexo_GameDelegates Hub => ui.Game.Vexo_GameDelegates;

    public void Handle((AdType Format, AdEvent What) news)
    {
        var (format, what) = news;
        React(format, what);
        if (ResultOf(format, what) is { } result) AddAdEvent(format, result, LabelOf(format, what));
        if (what == AdEvent.Opened) ReportOpened(format);
    }

    /// <summary>
    /// The first matching arm wins, so order matters: ContentFailed counts as a failed load for
    /// AppOpen, as ShowFailed for RewardedVideo, and as AdFailedShow for the other formats. Null
    /// means that nothing is reported, as when an AppOpen advertisement closes or a Banner requests
    /// a load.
    /// </summary>
    private static AdResultType? ResultOf(AdType format, AdEvent what) => (what, format) switch
    {
        (AdEvent.LoadRequested, AdType.RewardedVideo or AdType.Interstitial) => AdResultType.AdRequest,
        (AdEvent.Loaded, _) => AdResultType.AdLoaded,
        (AdEvent.FailedToLoad, _) or (AdEvent.ContentFailed, AdType.AppOpen) => AdResultType.AdFailedToLoad,
        (AdEvent.ButtonClicked, _) => AdResultType.AdButtonClick,
        (AdEvent.ShowFail or AdEvent.ContentFailed, AdType.RewardedVideo) => AdResultType.ShowFailed,
        (AdEvent.ShowFail or AdEvent.ContentFailed, _) => AdResultType.AdFailedShow,
        (AdEvent.Opened, _) => AdResultType.AdShow,
        (AdEvent.Clicked, _) => AdResultType.AdClick,
        (AdEvent.Paid, _) => AdResultType.AdPaid,
        (AdEvent.Closed, not AdType.AppOpen) => AdResultType.AdClosed,
        (AdEvent.UserRewardEarned, _) => AdResultType.AdRewardReceived,
        _ => null,
    };

    /// <summary>
    /// Rewarded and interstitial labels are read from the provider at the time of the event.
    /// Banners and app-open advertisements use their placement only for clicks and payments, and a
    /// fixed start label for everything else.
    /// </summary>
    private string LabelOf(AdType format, AdEvent what) => (format, what) switch
    {
        (AdType.RewardedVideo, _) => $"{provider.Rewarded.CurrentWatchAdType}",
        (AdType.Interstitial, _) => provider.Interstitial.CurrentInterstitialAdType,
        (AdType.Banner, AdEvent.Clicked or AdEvent.Paid) => provider.Banner.BannerPlacement,
        (AdType.Banner, _) => "BannerStartAd",
        (_, AdEvent.Clicked or AdEvent.Paid) => AppOpenAd.AppOpenPlacement,
        _ => "AppOpenStart",
    };

    private void React(AdType format, AdEvent what)
    {
        // Only the banner and app-open cases use this. Any event but Loaded gives Failed, which is
        // how ContentFailed ends up as Failed for AppOpen.
        var status = what == AdEvent.Loaded ? AdsMaster.Loaded : AdsMaster.Failed;
        switch (format, what)
        {
            case (AdType.RewardedVideo, AdEvent.Loaded or AdEvent.FailedToLoad):
                Hub.Raise_OnRewardedAdLoaded(what == AdEvent.Loaded);
                break;
            case (AdType.Banner, AdEvent.Loaded or AdEvent.FailedToLoad):
                ui.Game.GameUtilities.StartBannerAdStatus = status;
                break;
            case (AdType.AppOpen, AdEvent.Loaded or AdEvent.FailedToLoad or AdEvent.ContentFailed):
                ui.Game.GameUtilities.StartAppOpenAdStatus = status;
                break;
            case (AdType.RewardedVideo, AdEvent.ShowFail or AdEvent.ContentFailed):
                OnRewardeAdShowFailEvent(what);
                break;
            case (_, AdEvent.ShowFailInternet):
                ui.Toast(ToastMessage.Offline);
                break;
            case (_, AdEvent.Skipped):
                ui.Toast("Ads/Skipped");
                break;
            case (_, AdEvent.UserRewardEarned):
                OnRewardedAdUserRewardEarnedEvent();
                break;
            case (AdType.RewardedVideo, AdEvent.Closed):
                OnRewardedAdFullScreenContentClosedEvent();
                break;
            case (AdType.Interstitial, AdEvent.Closed or AdEvent.ContentFailed):
                // Only a closed interstitial counts as seen. One whose content failed just takes
                // back the signal.
                if (what == AdEvent.Closed) analytics.Session.IncrementAdCount(format);
                Hub.Raise_OnAdHideShow(false);
                break;
        }
    }

    private void ReportOpened(AdType format)
    {
        // An interstitial is counted when it closes, not when it opens.
        if (format != AdType.Interstitial) analytics.Session.IncrementAdCount(format);
        switch (format)
        {
            case AdType.Banner:
                OnBannerAdShowEvent();
                break;
            case AdType.AppOpen:
                Hub.Raise_OnAppOpenAdDisplay(true);
                break;
            // Rewarded and interstitial advertisements come here. They add to the stored total of
            // impressions, which banners and app-open advertisements don't.
            default:
                CountTotal("TotalAdImpression", analytics.CloudEvent.LogEvent_TotalAdImpression);
                Hub.Raise_OnAdHideShow(true);
                break;
        }
    }

    private void AddAdEvent(AdType format, AdResultType result, string label)
    {
        analytics.PlayEvents.WatchAdEvent(format, result, label);
        // A shown advertisement is reported twice: as a result like the others, and as a tracking
        // event with the format's built-in id.
        if (result == AdResultType.AdShow)
            analytics.PlayEvents.WatchAdTrackEvent(format, label, provider[format].Ids.BuiltIn, AdProvider.Bakery);
    }

    /// <summary>
    /// Keeps a running total in the stored preferences and reports the new total, not the step:
    /// after a stored 41 it stores and reports 42. While the figures turn totals off, nothing is
    /// counted either, so those advertisements are missing from later totals.
    /// </summary>
    private void CountTotal(string key, Action<int> report)
    {
        if (!analytics.Figures.ReportsAdTotals) return;
        var total = ui.Game.SPrefs.GetInt(key) + 1;
        ui.Game.SPrefs.SetInt(key, total);
        report(total);
    }

    private void OnRewardeAdShowFailEvent(AdEvent what)
    {
        ui.Loader.Off();
        ui.Game.Log.Debug("AdsNotReady");
        ui.Toast(ToastMessage.AdsNotReady);
        // ShowFail leaves the signal alone; only failed content lowers it.
        if (what == AdEvent.ContentFailed) Hub.Raise_OnAdHideShow(false);
    }

    private void OnRewardedAdUserRewardEarnedEvent()
    {
        var pacing = provider.Master.Interstitials;
        // The pacing time is negative before the interstitial is due, so the sign is turned. With
        // -45 it is due in 45 seconds, which is under 60, and 30 seconds are added. With -90
        // nothing changes. An overdue one, say 10, gives -10 and is postponed as well.
        var secondsUntilDue = -pacing.GetShowInterstialAdTime();
        var isDueSoon = secondsUntilDue < DueSoonSeconds;
        if (isDueSoon) pacing.AddExtraTimeInAdShow(InterstitialDelay);
        CountTotal("TotalRewardWatchedCounter", analytics.CloudEvent.LogEvent_TotalRewardWatchAdCount);
        Hub.Raise_WatchedAd();
    }

    private void OnRewardedAdFullScreenContentClosedEvent()
    {
        // Listeners learn which kind of reward was watched before they are told that the
        // advertisement is gone.
        Hub.Raise_OnRewardAdDisplay(provider.Rewarded.CurrentWatchAdType);
        Hub.Raise_OnAdHideShow(false);
    }

    private void OnBannerAdShowEvent()
    {
        Hub.Raise_OnBannerAdDisplay(true);
        Hub.Raise_OnBannerAdViewRefresh();
    }
}
