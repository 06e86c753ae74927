using Dornapel.Platform.Time;

namespace Dornapel.Game.AdsAnalytics;

/// <summary>The advertisement between two screens. <see cref="LevelCompleteAds"/> decides when it is shown.</summary>
public sealed class InterstitialAd(AdsProvider provider) : AdFormat(provider, AdType.Interstitial)
{
    private const double PauseTime = 300;

    /// <summary>The placement of the latest request.</summary>
    public string CurrentInterstitialAdType { get; private set; } = "Initial";

    public override bool IsReady => base.IsReady && !AreAdsRemoved;

    private Action<bool>? onInterstialAdLoadResult;
    private Action? onInterstitialAdCloseAction;
    private Moment? retry;

    /// <param name="result">Called once, with whether an advertisement was loaded.</param>
    public void LoadInterstitialAd(string placement, Action<bool>? result = null)
    {
        if (!ValidateIntestialAdLoad() || IsMemoryLow || Ids.Choose() == "")
        {
            result?.Invoke(false);
            return;
        }
        CurrentInterstitialAdType = placement;
        onInterstialAdLoadResult = result;
        Request();
    }

    /// <param name="closed">Called only after an advertisement was shown without an error.</param>
    public void ShowInterstitialAd(Action? closed)
    {
        if (Provider.IsShowingAds) return;
        onInterstitialAdCloseAction = closed;
        if (IsReady) ShowFullScreen();
        else Raise(AdEvent.ShowFail);
    }

    protected override void Loaded() => Answer(true);

    protected override void LoadFailed()
    {
        Answer(false);
        // Retries at once while attempts are left, and otherwise after a pause.
        var isAttemptLeft = MoveToNextAttempt();
        if (isAttemptLeft) ReloadIntertitialAd();
        else After(PauseTime, BeginAnew);

        bool MoveToNextAttempt()
        {
            if (Ids.AreRemote) return Ids.Rotate(rounds: NumberOfMaxContinueCheck);
            Ids.FailCounter++;
            return Ids.FailCounter <= NumberOfMaxContinueCheck;
        }

        void BeginAnew()
        {
            Ids.FailCounter = 0;
            ReloadIntertitialAd();
        }
    }

    protected override void Ended(bool hasFailed)
    {
        if (hasFailed) ReloadLater();
        else Provider.Guard(onInterstitialAdCloseAction);
    }

    /// <summary>
    /// Returns whether a load can start now. If the game is offline or still starting its advertisements, a retry is planned.
    /// </summary>
    private bool ValidateIntestialAdLoad()
    {
        var mustWait = IsOffline || !Provider.IsInitDone;
        if (mustWait && IsServed) ReloadLater();
        return IsServed && !mustWait && !IsReady && !AreAdsRemoved && !IsLoading && !IsShowing;
    }

    private void Answer(bool isLoaded)
    {
        var result = onInterstialAdLoadResult;
        onInterstialAdLoadResult = null;
        Provider.Guard(() => result?.Invoke(isLoaded));
    }

    private void ReloadIntertitialAd() => LoadInterstitialAd(CurrentInterstitialAdType);

    private void ReloadLater()
    {
        if (retry is { IsWaiting: true }) return;
        var delay = Provider.Master.Interstitials.LoadInterstialBefore_Seconds;
        retry = After(delay, ReloadIntertitialAd);
    }
}
