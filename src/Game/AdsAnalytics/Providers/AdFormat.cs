using Dornapel.Platform.Time;

namespace Dornapel.Game.AdsAnalytics;

/// <summary>
/// Holds the current advertisement of one format. Notices from the network that are repeated or out of place are ignored. Exceptions
/// count as failures, and so does silence until the advertisement has opened.
/// </summary>
public abstract class AdFormat(AdsProvider provider, AdType type)
{
    /// <summary>The number of times that all ad units may fail before the requests pause.</summary>
    protected const int NumberOfMaxContinueCheck = 3;

    private const double LoadTimeout = 15;
    private const double OpenTimeout = 3;
    private const double CloseTimeout = 180;

    public AdStatus Status { get; private set; }

    public bool IsLoading => Status == AdStatus.Requested;

    /// <summary>Whether the advertisement fills the screen, or is about to.</summary>
    public bool IsShowing => Status == AdStatus.Show;

    public virtual bool IsReady => Status == AdStatus.LoadSuccess && Ad is { CanShow: true };

    public bool IsServed => provider.Network.Serves(type);

    internal AdsIDs Ids { get; } = provider.ChoosePlatformAD_IDs(type);

    /// <summary>Whether the network may replace the advertisement later, and report <see cref="AdNotice.Loaded"/> again.</summary>
    protected virtual bool RenewsItself => false;

    protected AdsProvider Provider => provider;

    protected GameRoot Game => provider.Game;

    protected Clock Clock => Game.Clocks.Real;

    protected IAd? Ad { get; private set; }

    protected bool IsOffline => Game.InternetConnection.IsInternetOff;

    protected bool AreAdsRemoved => Game.GameUtilities.IsPurchasedNoAds;

    protected bool IsMemoryLow => Game.GameUtilities.CheckIsNotEnoughtMemory();

    // The notices about the current advertisement. Each request gets a new set, which exposes late notices about an earlier request.
    private HashSet<AdNotice> notices = [];
    private Moment? timeout;

    protected abstract void LoadFailed();

    protected virtual void Loaded()
    {
    }

    /// <summary>Called after the advertisement has closed, or has failed while it opened or played.</summary>
    protected virtual void Ended(bool hasFailed)
    {
    }

    protected void Raise(AdEvent what) => provider.Events.Raise((type, what));

    protected Moment After(double seconds, Action run) => Clock.After(seconds, run, provider.Life);

    /// <summary>Drops the current advertisement, and requests another.</summary>
    /// <param name="earned">Called when the new advertisement has earned its reward, which may be reported after it has closed.</param>
    protected void Request(Action? earned = null)
    {
        ResetAd();
        Status = AdStatus.Requested;
        Raise(AdEvent.LoadRequested);
        var noticesOfThisRequest = notices;
        timeout = After(LoadTimeout, () => Handle(AdNotice.FailedToLoad));
        Try(() => Ad = provider.Network.Load(type, Ids.Choose(), OnNotice), failure: AdNotice.FailedToLoad);

        // Handles the notice a step later, because a network may answer inside the call, when the state is still incomplete.
        void OnNotice(AdNotice notice) => After(0, () =>
        {
            if (notice == AdNotice.Earned) earned?.Invoke();
            else if (noticesOfThisRequest == notices) Handle(notice);
        });
    }

    protected void ShowFullScreen()
    {
        Status = AdStatus.Show;
        timeout = After(OpenTimeout, () => Handle(AdNotice.FailedToShow));
        Try(() => Ad!.Show(), failure: AdNotice.FailedToShow);
    }

    /// <summary>Calls the network. An exception counts as the notice <paramref name="failure"/>.</summary>
    protected void Try(Action ask, AdNotice? failure = null)
    {
        try
        {
            ask();
        }
        catch (Exception e)
        {
            Game.Log.Warn($"The ad network failed ({type}): {e.Message}");
            if (failure is not { } notice) return;
            var noticesOfThisRequest = notices;
            After(0, () =>
            {
                if (noticesOfThisRequest == notices) Handle(notice);
            });
        }
    }

    private void Handle(AdNotice notice)
    {
        var isRenewed = RenewsItself && notice == AdNotice.Loaded && Status == AdStatus.LoadSuccess;
        var isRepeated = !notices.Add(notice);
        if (isRepeated && !isRenewed) return;
        switch (notice)
        {
            case AdNotice.Loaded when IsLoading || isRenewed:
                timeout?.Cancel();
                Status = AdStatus.LoadSuccess;
                Ids.Reset();
                Raise(AdEvent.Loaded);
                Loaded();
                break;
            case AdNotice.FailedToLoad when IsLoading:
                Status = AdStatus.LoadFailed;
                ResetAd();
                Raise(AdEvent.FailedToLoad);
                LoadFailed();
                break;
            case AdNotice.Opened when IsShowing:
                timeout?.Cancel();
                // Without a time-out, a silent network would block the input for good. An earned reward is still paid.
                timeout = After(CloseTimeout, () => Handle(AdNotice.Closed));
                Raise(AdEvent.Opened);
                break;
            case AdNotice.Closed or AdNotice.FailedToShow when IsShowing:
                var hasFailed = notice == AdNotice.FailedToShow;
                if (hasFailed) Game.Log.Warn($"{type} ad failed to open full screen content with error {notice}");
                Status = hasFailed ? AdStatus.ShowFailed : AdStatus.ShowSuccess;
                ResetAd();
                Raise(hasFailed ? AdEvent.ContentFailed : AdEvent.Closed);
                Ended(hasFailed);
                break;
            case AdNotice.Clicked or AdNotice.Paid:
                Raise(notice == AdNotice.Paid ? AdEvent.Paid : AdEvent.Clicked);
                break;
        }
    }

    private void ResetAd()
    {
        timeout?.Cancel();
        var old = Ad;
        Ad = null;
        notices = [];
        Try(() => old?.Dispose());
    }
}
