/*
 * Keeps one banner loaded and remembers in showsWhenLoaded that it must appear once a load
 * succeeds. Requests go out through AdFormat, which answers by calling Loaded or LoadFailed, and
 * both tell the listeners to refresh the layout.
 */
namespace Dornapel.Game.AdsAnalytics;

/// <summary>The game's only banner. It is loaded before it is shown, expires after an hour, and stays loaded while hidden.</summary>
public sealed class BannerAd(AdsProvider provider) : AdFormat(provider, AdType.Banner)
{
    private const double SecondsUntilReset = 120;

    private static readonly TimeSpan Freshness = TimeSpan.FromHours(1);

    /// <summary>
    /// Kept apart from Status, which stays LoadSuccess while the banner is visible or hidden, so
    /// that IsReady still holds.
    /// </summary>
    public AdStatus BannerAdVisiblity { get; private set; }

    public string BannerPlacement { get; internal set; } = "Initial";

    public BannerAdPoss LastAdaptiveBannerAdPoss { get; private set; } = BannerAdPoss.Bottom;

    public bool IsAllowed => IsServed && !IsOffline && Provider.Master.CanShowBannerAd && !AreAdsRemoved;

    protected override bool RenewsItself => true;

    public override bool IsReady => base.IsReady && Game.Calendar.Now < adaptiveBannerAdExpireTime;

    private DateTime adaptiveBannerAdExpireTime;
    private bool showsWhenLoaded;

    /// <summary>Shows the banner now, or as soon as it is loaded.</summary>
    public void ShowBannerAd(BannerAdPoss position)
    {
        if (!IsAllowed || IsMemoryLow) return;
        LastAdaptiveBannerAdPoss = position;
        showsWhenLoaded = !IsReady;
        if (IsReady) ShowAdaptiveBannerAd();
        else LoadStartBannerAd();
    }

    public void LoadStartBannerAd()
    {
        // The wish to show is dropped if no load is possible, but survives while the network is
        // starting. The start sequence then calls this method again.
        if (!IsAllowed || Ids.Choose() == "") showsWhenLoaded = false;
        else if (Provider.IsInitDone && !IsLoading && !IsReady) CreateBannerView();
    }

    public void HideFirstBannerAd()
    {
        showsWhenLoaded = false;
        if (Ad is null) return;
        BannerAdVisiblity = AdStatus.Hide;
        Try(Ad.Hide);
    }

    protected override void Loaded()
    {
        adaptiveBannerAdExpireTime = Game.Calendar.Now + Freshness;
        if (showsWhenLoaded && IsAllowed) ShowAdaptiveBannerAd();
        // A renewed banner also arrives here. It extends the expiry, but with the flag cleared it
        // doesn't reappear after being hidden.
        showsWhenLoaded = false;
        Game.Vexo_GameDelegates.Raise_OnBannerAdViewRefresh();
    }

    protected override void LoadFailed()
    {
        Game.Vexo_GameDelegates.Raise_OnBannerAdViewRefresh();
        // With two remote units, the first request and six rotations are tried. The seventh
        // failure finds FailCounter at 3 and gets false.
        var hasNextUnit = Ids.AreRemote && Ids.Rotate(rounds: NumberOfMaxContinueCheck);
        if (hasNextUnit)
        {
            LoadStartBannerAd();
            return;
        }
        showsWhenLoaded = false;
        if (!Ids.AreRemote) return;
        // Until the reset, any index but 0 selects the built-in unit.
        Ids.FailIndex = Math.Max(Ids.FailIndex, 1);
        After(SecondsUntilReset, Ids.Reset);
    }

    private void CreateBannerView()
    {
        // Request disposes of the old banner, so it no longer counts as visible and its margin can
        // be removed.
        if (BannerAdVisiblity == AdStatus.Show) BannerAdVisiblity = AdStatus.Hide;
        Request();
    }

    private void ShowAdaptiveBannerAd()
    {
        BannerAdVisiblity = AdStatus.Show;
        Try(() => Ad!.Show(LastAdaptiveBannerAdPoss));
        // Raised here because AdFormat passes on an Opened notice only while Status is Show.
        Raise(AdEvent.Opened);
    }
}
