using Dornapel.Game.Foundation;
using Dornapel.Game.UI;
using Dornapel.Platform.Time;

namespace Dornapel.Game.AdsAnalytics;

/// <summary>The advertisement that the player asks for. It pays its reward once or not at all.</summary>
public sealed class RewardedAd(AdsProvider provider) : AdFormat(provider, AdType.RewardedVideo)
{
    private const double DoublePressTime = 0.3;
    private const double MinSecondsWatched = 4;
    private const double RewardDelay = 0.5;
    private const double RetryTime = 5;

    public WatchAdTypes CurrentWatchAdType { get; private set; } = WatchAdTypes.Initial;

    private Viewing viewing = new();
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

    /// <summary>Requests another advertisement, even when one is ready.</summary>
    public void ReloadRewardedAd()
    {
        if (!IsServed || IsShowing || Ids.Choose() == "") return;
        var next = new Viewing();
        viewing = next;
        Request(earned: () => GiveRewardAfterCloseAndEarned(next));
    }

    /// <param name="shown">Called with true if an advertisement opens now, otherwise with false. A double press calls it only once.</param>
    public void WatchAdToGetReward(IAdRewardProvider payer, Action<bool>? shown, WatchAdTypes type)
    {
        if (Clock.Now < nextClick) return;
        if (Provider.IsShowingAds)
        {
            shown?.Invoke(false);
            return;
        }
        nextClick = Clock.Now + DoublePressTime;
        CurrentWatchAdType = type;
        Raise(AdEvent.ButtonClicked);
        if (IsReady)
        {
            ShowVideAds(payer, shown);
            return;
        }
        Raise(IsOffline ? AdEvent.ShowFailInternet : AdEvent.ShowFail);
        shown?.Invoke(false);
        if (!IsOffline) LoadRewardedAd();
    }

    /// <summary>Called when the ad network has started. Starts a waiting load at once.</summary>
    internal void CatchUp()
    {
        if (retry is { IsWaiting: true }) LoadRewardedAd();
    }

    protected override void LoadFailed()
    {
        var isAttemptLeft = MoveToNextAttempt();
        // After the last attempt, nothing loads by itself. The next load may go through the whole remote list again.
        if (isAttemptLeft) LoadRewardedAd();
        else if (Ids.AreRemote) After(seconds: 2, () => Ids.FailCounter = 0);

        bool MoveToNextAttempt()
        {
            if (Ids.AreRemote) return Ids.Rotate(rounds: NumberOfMaxContinueCheck);
            Ids.FailCounter++;
            return Ids.FailCounter < NumberOfMaxContinueCheck;
        }
    }

    protected override void Ended(bool hasFailed)
    {
        var ended = viewing;
        // Some networks report the reward only after the close.
        After(hasFailed ? 0 : RewardDelay, () =>
        {
            if (ended.IsEarned) return;
            // A reward that is reported after this isn't paid.
            ended.AdRewardProvider = null;
            ended.InputBlock?.Release();
            if (!hasFailed) Raise(AdEvent.Skipped);
        });
        Ids.FailCounter = 0;
        LoadRewardedAd();
    }

    private void ShowVideAds(IAdRewardProvider payer, Action<bool>? shown)
    {
        viewing.AdRewardProvider = payer;
        viewing.TimeWhenAdStarted = Clock.Now;
        viewing.InputBlock = Provider.Block();
        shown?.Invoke(true);
        ShowFullScreen();
    }

    /// <summary>Called when the network reports the reward, before or after the advertisement closes.</summary>
    private void GiveRewardAfterCloseAndEarned(Viewing seen)
    {
        if (seen.IsEarned || seen.AdRewardProvider is not { } payer) return;
        if (Clock.Now - seen.TimeWhenAdStarted < MinSecondsWatched) return;
        seen.IsEarned = true;
        After(RewardDelay, () =>
        {
            seen.InputBlock?.Release();
            Provider.Guard(payer.GiveAdWatchReward);
            Raise(AdEvent.UserRewardEarned);
            CurrentWatchAdType = WatchAdTypes.None;
        });
    }

    /// <summary>The state of one advertisement and its reward.</summary>
    private sealed class Viewing
    {
        public IAdRewardProvider? AdRewardProvider { get; set; }

        public double TimeWhenAdStarted { get; set; }

        public bool IsEarned { get; set; }

        /// <summary>Blocks the input until the reward is settled, so that the player can't leave the screen that receives it.</summary>
        public Hold? InputBlock { get; set; }
    }
}
