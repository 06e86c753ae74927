using Dornapel.Game.Foundation;
using Dornapel.Platform.Time;

namespace Dornapel.Game.AdsAnalytics;

/// <summary>
/// Decides whether an interstitial is shown. Any screen may request one, but enough time must have passed since the last interstitial.
/// </summary>
public sealed partial class LevelCompleteAds(GameRoot game, AdsMaster ads, Life life)
{
    /// <summary>The key that stores whether the player has ever seen an interstitial.</summary>
    public const string ShownKey = "isAdShowedKey";

    private const double MinRequestGap = 1;

    /// <summary>An interstitial has closed, which is a good moment to offer the game without advertisements.</summary>
    public Signal Closed { get; } = new(game.Log, nameof(LevelCompleteAds));

    /// <summary>The time in seconds after an interstitial until the next one may be shown.</summary>
    public float ShowInterstialAfter_Seconds { get; private set; } = game.RemoteConfiguration.InterstialWait;

    /// <summary>The time in seconds after an interstitial until the next one is loaded.</summary>
    public float LoadInterstialBefore_Seconds { get; private set; } = game.RemoteConfiguration.InterstialWait;

    public bool IsPurchasedNoAds => game.GameUtilities.IsPurchasedNoAds;

    public bool IsTimeToShowAd => Now - lastTimeShowed > ShowInterstialAfter_Seconds;

    public bool CanStartLoadingInerstial => Now - lastTimeShowed > LoadInterstialBefore_Seconds;

    private double Now => game.Clocks.Real.Now;

    private double lastTimeShowed;
    private double nextRequest;
    private Routine? waitForLoadAd;

    /// <summary>Sets the time after which the next interstitial is loaded and may be shown.</summary>
    public void SetConfigValue(int seconds)
    {
        LoadInterstialBefore_Seconds = seconds;
        ShowInterstialAfter_Seconds = seconds;
        game.Log.Debug($"RemoteConfig :  SetConfigValue InterstialConfig wait time {seconds} {seconds}");
    }

    /// <summary>Waits until the next interstitial is due to be loaded, and loads it.</summary>
    public void Start()
    {
        LogState("Start called");
        waitForLoadAd?.Stop();
        if (!IsPurchasedNoAds) waitForLoadAd = game.Clocks.Real.Run(WaitAndLoadInterstialAd(), life);
    }

    public void TryToShowInterstial() => TryToShowInterstialShowing();

    /// <summary>Returns whether an interstitial is shown now. Even a refused request blocks others for a second.</summary>
    public bool TryToShowInterstialShowing()
    {
        LogState("called");
        if (Now < nextRequest) return false;
        nextRequest = Now + MinRequestGap;
        if (game.InternetConnection.IsInternetOff || !IsTimeToShowAd || !ads.CanShow_InterstitialAd) return false;
        game.Log.Debug("TryToShowInterstial IsInterstitialAdReady");
        ads.ShowInterstitialAd(OnClose_InterstitialAd);
        return true;
    }

    /// <summary>The seconds since the next interstitial became due; negative while it isn't.</summary>
    public double GetShowInterstialAdTime() => Now - lastTimeShowed - ShowInterstialAfter_Seconds;

    /// <summary>Delays the next interstitial.</summary>
    public void AddExtraTimeInAdShow(int seconds) => lastTimeShowed += seconds;

    /// <summary>For testers: makes the next interstitial due.</summary>
    public void _Cheat_TimeToShowAd() => lastTimeShowed = Now - ShowInterstialAfter_Seconds;

    /// <summary>For testers: lets the next interstitial load.</summary>
    public void _Cheat_TimeToLoadAd() => lastTimeShowed = Now - LoadInterstialBefore_Seconds;

    private void OnClose_InterstitialAd()
    {
        game.SPrefs.SetBool(ShownKey, true);
        RecordLastAdWatchTime();
        Start();
        Closed.Raise();
    }

    private IEnumerable<Wait> WaitAndLoadInterstialAd()
    {
        yield return Wait.Until(() => CanStartLoadingInerstial, every: 0.5);
        Load_InterstitialAD();
    }

    private void RecordLastAdWatchTime() => lastTimeShowed = Now;

    private void Load_InterstitialAD()
    {
        LogState("Load_InterstitialAD called");
        ads.LoadInterstialAd("Initial");
    }

    private void LogState(string what) => game.Log.Debug(
        $"TryToShowInterstial {what} , IsPurchasedNoAds {IsPurchasedNoAds} , IsTimeToShowAd {IsTimeToShowAd} , "
        + $"last Showed Time {lastTimeShowed:0} , time since start up {Now:0}");
}
