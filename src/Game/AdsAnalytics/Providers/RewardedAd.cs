using Dornapel.Game.Foundation;
using Dornapel.Game.UI;
using Dornapel.Platform.Time;

namespace Dornapel.Game.AdsAnalytics;

/// <summary>The advertisement that a player asks for. It pays once or not at all.</summary>
public sealed class RewardedAd(AdsProvider provider) : AdFormat(provider, AdType.RewardedVideo)
{
    private const double DoublePress = 0.3;
    private const double LeastWatched = 4;
    private const double RewardDelay = 0.5;
    private const double RetryTime = 5;

    public WatchAdTypes CurrentWatchAdType { get; private set; } = WatchAdTypes.Initial;

    private Watch watch = new();
    private double nextClick;
    private Moment? retry;

    public void LoadRewardedAd()
    {
        if (!IsServed) return;
        if (IsOffline || !Provider.IsInitDone || IsMemoryLow)
        {
            if (retry is not { IsWaiting: true }) retry = After(RetryTime, LoadRewardedAd);
            return;
        }
        if (!IsLoading && !IsReady) ReloadRewardedAd();
    }

    /// <summary>Asks for another, even when one is at hand.</summary>
    public void ReloadRewardedAd()
    {
        if (!IsServed || IsShowing || Ids.Choose() == "") return;
        var next = watch = new();
        Request(earned: () => GiveRewardAfterCloseAndEarned(next));
    }

    /// <param name="shown">Hears, once, whether one is being shown now. A double press is one request.</param>
    public void WatchAdToGetReward(IAdRewardProvider placement, Action<bool>? shown, WatchAdTypes type)
    {
        if (Clock.Now < nextClick) return;
        if (Provider.IsShowingAds)
        {
            shown?.Invoke(false);
            return;
        }
        nextClick = Clock.Now + DoublePress;
        CurrentWatchAdType = type;
        Raise(AdEvent.ButtonClicked);
        if (IsReady)
        {
            ShowVideAds(placement, shown);
            return;
        }
        Raise(IsOffline ? AdEvent.ShowFailInternet : AdEvent.ShowFail);
        shown?.Invoke(false);
        if (!IsOffline) LoadRewardedAd();
    }

    /// <summary>The network has started: a load that has waited for it waits no longer.</summary>
    internal void CatchUp()
    {
        if (retry is { IsWaiting: true }) LoadRewardedAd();
    }

    protected override void LoadFailed()
    {
        if (Ids.AreRemote ? Ids.Rotate(NumberOfMaxContinueCheck) : ++Ids.FailCounter < NumberOfMaxContinueCheck) LoadRewardedAd();
        else if (Ids.AreRemote) After(2, () => Ids.FailCounter = 0);
    }

    protected override void Ended(bool hasFailed)
    {
        var ended = watch;
        // Some networks tell of the reward only after the close.
        After(hasFailed ? 0 : RewardDelay, () =>
        {
            if (ended.IsEarned) return;
            ended.AdRewardProvider = null;
            ended.Wait?.Release();
            if (!hasFailed) Raise(AdEvent.Skipped);
        });
        Ids.FailCounter = 0;
        LoadRewardedAd();
    }

    private void ShowVideAds(IAdRewardProvider placement, Action<bool>? shown)
    {
        watch.AdRewardProvider = placement;
        watch.TimeWhenAdStarted = Clock.Now;
        watch.Wait = Provider.Block();
        shown?.Invoke(true);
        ShowFullScreen();
    }

    private void GiveRewardAfterCloseAndEarned(Watch watched)
    {
        if (watched is not { IsEarned: false, AdRewardProvider: { } placement }) return;
        if (Clock.Now - watched.TimeWhenAdStarted < LeastWatched) return;
        watched.IsEarned = true;
        After(RewardDelay, () =>
        {
            watched.Wait?.Release();
            Provider.Guard(placement.GiveAdWatchReward);
            Raise(AdEvent.UserRewardEarned);
            CurrentWatchAdType = WatchAdTypes.None;
        });
    }

    /// <summary>Who is to be paid for one advertisement.</summary>
    private sealed class Watch
    {
        public IAdRewardProvider? AdRewardProvider { get; set; }

        public double TimeWhenAdStarted { get; set; }

        public bool IsEarned { get; set; }

        /// <summary>Until it is settled, the player can't leave the screen that is to be paid.</summary>
        public Hold? Wait { get; set; }
    }
}
