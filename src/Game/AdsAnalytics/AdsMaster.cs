using Dornapel.Game.Foundation;
using Dornapel.Game.UI;

namespace Dornapel.Game.AdsAnalytics;

/// <summary>The facade for all advertisements. It refuses every request until <see cref="MakeInstance"/> is called.</summary>
public sealed partial class AdsMaster : IRewardedAds
{
    // The states of the banner and of the app-open advertisement while the game starts.
    internal const int Unknown = 0;
    internal const int Loaded = 1;
    internal const int Failed = 2;

    /// <summary>
    /// The provider of the advertisements. Null before <see cref="MakeInstance"/>, and in a country without advertisements.
    /// </summary>
    public AdsProvider? Provider { get; private set; }

    public LevelCompleteAds Interstitials { get; }

    public AppOpenShowOnStart AppOpenShowOnStart { get; }

    public AdsData Figures { get; private set; } = new();

    public bool CanShowAppOpenAd { get; set; }

    public bool CanShowBannerAd { get; set; }

    /// <summary>Whether an interstitial may follow a panel that closes on the home screen.</summary>
    public bool interstitialshowonpopup { get; set; }

    /// <summary>Whether the banner was requested, and not hidden since.</summary>
    public bool IsLastStartBannerShowing { get; private set; }

    /// <summary>Whether the network serves advertisements that the player doesn't ask for.</summary>
    public bool HasUnrequestedAds => Provider is { Interstitial.IsServed: true } or { AppOpen.IsServed: true } or { Banner.IsServed: true };

    public bool IsRewardedVideoAdReady => Provider is { Rewarded.IsReady: true };

    public bool CanShow_InterstitialAd => Provider is { Interstitial.IsReady: true, IsShowingAds: false };

    bool IRewardedAds.IsServed => Provider is { Rewarded.IsServed: true };

    bool IRewardedAds.IsReady => IsRewardedVideoAdReady;

    private GameRoot Game => ui.Game;

    private readonly Ui ui;
    private readonly Analytics analytics;
    private AlternateAdsProvider? alternate;
    private bool isStartWanted;

    public AdsMaster(Ui ui, Analytics analytics)
    {
        this.ui = ui;
        this.analytics = analytics;
        Interstitials = new(Game, this, ui.Stage.Root.Life);
        AppOpenShowOnStart = new(Game, this);
        Configure();
        Game.RemoteConfiguration.Changed.Listen(Configure, ui.Stage.Root.Life);

        void Configure()
        {
            var remote = Game.RemoteConfiguration;
            CanShowAppOpenAd = remote.CanShowAppOpenAd;
            CanShowBannerAd = remote.CanShowBannerAd;
            interstitialshowonpopup = remote.CanShowInterstialOnPopup;
            Interstitials.SetConfigValue(remote.InterstialWait);
        }
    }

    /// <summary>Chooses the provider. Only the first call has an effect.</summary>
    public void MakeInstance(AdsData figures, IAdNetwork network)
    {
        if (Provider is not null || alternate is not null) return;
        Figures = figures;
        ui.Ads = this;
        if (AlternateAdsProvider.IsAlternateCountry(Game, figures.AlternateCountries))
        {
            alternate = new(Game, analytics.PlayEvents);
            return;
        }
        Provider = new(ui, this, network);
        RegisterEvents(Provider);
        if (isStartWanted) MobileAdsInitialize();
    }

    /// <summary>Starts the network, now or as soon as there is a provider.</summary>
    public void MobileAdsInitialize()
    {
        isStartWanted = true;
        Provider?.MobileAdsInitialize();
    }

    public void LoadRewardedAd(string placement)
    {
        if (!IsRewardedVideoAdReady && !Game.GameUtilities.CheckIsNotEnoughtMemory()) Provider?.Rewarded.LoadRewardedAd();
    }

    public void ShowRewardedAd(IAdRewardProvider provider, Action<bool>? shown, WatchAdTypes placement)
    {
        if (alternate is not null) alternate.WatchAdToGetReward(shown, placement);
        else if (Provider is not null) Provider.Rewarded.WatchAdToGetReward(provider, shown, placement);
        else shown?.Invoke(false);
    }

    public void ShowBannerAD(BannerAdPoss position, BannedAdPopupTypes placement)
    {
        Provider?.Banner.BannerPlacement = $"{placement}";
        if (Provider is not { Banner: { IsAllowed: true } banner })
        {
            Game.GameUtilities.StartBannerAdStatus = Failed;
            return;
        }
        IsLastStartBannerShowing = true;
        banner.ShowBannerAd(position);
    }

    public void HideStartBannerAD()
    {
        if (!IsLastStartBannerShowing) return;
        IsLastStartBannerShowing = false;
        Provider?.Banner.HideFirstBannerAd();
        Game.Vexo_GameDelegates.Raise_OnBannerAdViewRefresh();
    }

    // Screens use Interstitials instead, which makes sure that enough time has passed since the last one.
    internal void LoadInterstialAd(string placement) => Provider?.Interstitial.LoadInterstitialAd(placement);

    internal void ShowInterstitialAd(Action? closed) => Provider?.Interstitial.ShowInterstitialAd(closed);

    internal void RaiseAdPluginAction() => Game.Vexo_GameDelegates.RaiseOnAdsInitlized();

    private void RegisterEvents(AdsProvider provider) => provider.Events.Listen(new AdReports(ui, analytics, provider).Handle);
}
