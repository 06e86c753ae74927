/*
 * Starts the ad network once and owns one object for each advertisement format, all sharing its
 * network, event signal and lifetime. MobileAdsInitialize runs a timed sequence that calls the
 * network, limits how long the loading screen waits for it, and begins the first loads once the
 * network reports that it is done. Later notices and retries are handled in the formats, which use
 * Guard for callbacks and raise their events through Events.
 */
using Dornapel.Game.Foundation;
using Dornapel.Game.UI;
using Dornapel.Platform.Time;

namespace Dornapel.Game.AdsAnalytics;

/// <summary>
/// The provider in countries with advertisements. It starts the network, and keeps an advertisement of each format ready.
/// </summary>
public sealed class AdsProvider
{
    private const double StartDelay = 0.7;
    private const double NetworkStartTime = 2;
    private const double FirstRewardedDelay = 5;

    public IAdNetwork Network { get; }

    public RewardedAd Rewarded { get; }

    public InterstitialAd Interstitial { get; }

    public AppOpenAd AppOpen { get; }

    public BannerAd Banner { get; }

    public Signal<(AdType Format, AdEvent What)> Events { get; }

    public bool IsInitDone { get; private set; }

    /// <summary>Whether an advertisement fills the screen, or is about to.</summary>
    public bool IsShowingAds => Rewarded.IsShowing || Interstitial.IsShowing || AppOpen.IsShowing;

    internal AdsMaster Master { get; }

    internal GameRoot Game => ui.Game;

    internal Life Life => ui.Stage.Root.Life;

    private readonly Ui ui;
    private bool isStarted;

    public AdsProvider(Ui ui, AdsMaster master, IAdNetwork network)
    {
        // Each format calls ChoosePlatformAD_IDs while it is built, which reads Master and,
        // through Game, ui. So both must be set before the formats are created.
        this.ui = ui;
        Master = master;
        Network = network;
        Events = new(Game.Log, nameof(AdsProvider));
        Rewarded = new(this);
        Interstitial = new(this);
        AppOpen = new(this);
        Banner = new(this);
        // IsAllowed may read IsShowingAds, which needs all three full-screen formats, so this
        // check comes after they are built.
        if (!AppOpen.IsAllowed) Game.GameUtilities.StartAppOpenAdStatus = AdsMaster.Failed;
        if (!Banner.IsAllowed) Game.GameUtilities.StartBannerAdStatus = AdsMaster.Failed;
    }

    public AdFormat this[AdType format] => format switch
    {
        AdType.RewardedVideo => Rewarded,
        AdType.Interstitial => Interstitial,
        AdType.Banner => Banner,
        _ => AppOpen,
    };

    public void MobileAdsInitialize()
    {
        if (!isStarted) Game.Clocks.Real.Run(InitMobileAds(), Life);
        isStarted = true;
    }

    /// <summary>Testers request only the test units.</summary>
    internal AdsIDs ChoosePlatformAD_IDs(AdType format)
    {
        if (Game.Options.IsTester) return new(Master.Figures.TestUnitIds.GetValueOrDefault(format, ""), remote: () => []);
        string[] remoteKeys = ["rewardid", "intertitialid", "bannerid", "appopenid"]; // In the order of AdType.
        var builtIn = Master.Figures.UnitIds.GetValueOrDefault(format, "");
        // The enum value is the index, so an AdType without a key here would throw only when the
        // remote units are read.
        return new(builtIn, () => Game.RemoteConfiguration.AdUnitIds(remoteKeys[(int)format]));
    }

    internal Hold Block() => ui.Block("an advertisement", Life);

    /// <summary>Runs a callback. If it fails, the error is only logged.</summary>
    internal void Guard(Action? run, string error = "A callback after an advertisement failed")
    {
        try
        {
            run?.Invoke();
        }
        catch (Exception e)
        {
            Game.Log.Error(error, e);
        }
    }

    private IEnumerable<Wait> InitMobileAds()
    {
        yield return Wait.Seconds(StartDelay);
        // An exception is only logged, so the sequence goes on and still waits below for the
        // report.
        Guard(() => Network.Initialize(done: InitAdsNetwork), "The advertising network failed to start");
        // The limit falls 2.7 seconds after the start: 0.7 before the call and 2 after it.
        yield return Wait.Seconds(NetworkStartTime);
        // The loading screen doesn't wait any longer for a network that hasn't started by now.
        if (!IsInitDone) Game.GameUtilities.StartAppOpenAdStatus = AdsMaster.Failed;
        // LoadAppOpenAd doesn't check IsInitDone itself, so this wait keeps it from requesting
        // before the network is ready.
        yield return Wait.Until(() => IsInitDone, every: 0.5);
        Banner.LoadStartBannerAd();
        AppOpen.LoadAppOpenAd();
        yield return Wait.Seconds(FirstRewardedDelay);
        Master.LoadRewardedAd("GameStart");
    }

    private void InitAdsNetwork()
    {
        // A repeated report is ignored. The flag is set before CatchUp, because LoadRewardedAd
        // doesn't request while it is false.
        if (IsInitDone) return;
        IsInitDone = true;
        Master.RaiseAdPluginAction();
        Rewarded.CatchUp();
    }
}
