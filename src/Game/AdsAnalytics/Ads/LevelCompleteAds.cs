using Dornapel.Game.Foundation;
using Dornapel.Platform.Time;

namespace Dornapel.Game.AdsAnalytics;

/// <summary>The one gate of interstitials. Any screen may ask; it lets one through when the last is long enough ago.</summary>
public sealed partial class LevelCompleteAds(GameRoot game, AdsMaster ads, Life life)
{
    /// <summary>Whether the player has ever seen one.</summary>
    public const string ShownKey = "isAdShowedKey";

    private const double Guard = 1;

    /// <summary>The player has closed one: a good moment to offer a game without them.</summary>
    public Signal Closed { get; } = new(game.Log, nameof(LevelCompleteAds));

    public float ShowInterstialAfter_Seconds { get; private set; } = game.RemoteConfiguration.InterstialWait;

    public float LoadInterstialBefore_Seconds { get; private set; } = game.RemoteConfiguration.InterstialWait;

    public bool IsPurchasedNoAds => game.GameUtilities.IsPurchasedNoAds;

    public bool IsTimeToShowAd => Now - lastTimeShowed > ShowInterstialAfter_Seconds;

    public bool CanStartLoadingInerstial => Now - lastTimeShowed > LoadInterstialBefore_Seconds;

    private double Now => game.Clocks.Real.Now;

    private double lastTimeShowed;
    private double nextClick;
    private Routine? waitForLoadAd;

    /// <summary>The next one is loaded when it is due. Seconds given as a <c>float</c> load it earlier.</summary>
    public void SetConfigValue(int seconds)
    {
        ShowInterstialAfter_Seconds = LoadInterstialBefore_Seconds = seconds;
        game.Log.Debug($"RemoteConfig :  SetConfigValue InterstialConfig wait time {seconds} {seconds}");
    }

    /// <summary>Loads the next one as soon as its time has come.</summary>
    public void Start()
    {
        Tell("Start called");
        waitForLoadAd?.Stop();
        if (!IsPurchasedNoAds) waitForLoadAd = game.Clocks.Real.Run(WaitAndLoadInterstialAd(), life);
    }

    public void TryToShowInterstial() => TryToShowInterstialShowing();

    /// <summary>Whether one is being shown now. Also a request that is refused keeps off those of the next second.</summary>
    public bool TryToShowInterstialShowing()
    {
        Tell("called");
        if (Now < nextClick) return false;
        nextClick = Now + Guard;
        if (game.InternetConnection.IsInternetOff || !IsTimeToShowAd || !ads.CanShow_InterstitialAd) return false;
        game.Log.Debug("TryToShowInterstial IsInterstitialAdReady");
        ads.ShowInterstitialAd(OnClose_InterstitialAd);
        return true;
    }

    /// <summary>Seconds since the next one is due: below 0 while it isn't.</summary>
    public double GetShowInterstialAdTime() => Now - lastTimeShowed - ShowInterstialAfter_Seconds;

    public void AddExtraTimeInAdShow(int seconds) => lastTimeShowed += seconds;

    /// <summary>For testers: the next one is due.</summary>
    public void _Cheat_TimeToShowAd() => lastTimeShowed = Now - ShowInterstialAfter_Seconds;

    /// <summary>For testers: the next one is loaded.</summary>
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
        Tell("Load_InterstitialAD called");
        ads.LoadInterstialAd("Initial");
    }

    private void Tell(string what) => game.Log.Debug(
        $"TryToShowInterstial {what} , IsPurchasedNoAds {IsPurchasedNoAds} , IsTimeToShowAd {IsTimeToShowAd} , "
        + $"last Showed Time {lastTimeShowed:0} , time since start up {Now:0}");
}
