using Dornapel.Platform.Time;

namespace Dornapel.Game.AdsAnalytics;

/// <summary>
/// Holds the one advertisement of a format, and takes the network's word only where it makes sense: what is said twice or too
/// late is not heard, and silence or an exception is a failure.
/// </summary>
public abstract class AdFormat(AdsProvider provider, AdType type)
{
    protected const int NumberOfMaxContinueCheck = 3;

    private const double LoadPatience = 15;
    private const double OpenPatience = 3;
    private const double ClosePatience = 180;

    public AdStatus Status { get; private set; }

    public bool IsLoading => Status == AdStatus.Requested;

    /// <summary>It fills the screen, or is about to.</summary>
    public bool IsShowing => Status == AdStatus.Show;

    public virtual bool IsReady => Status == AdStatus.LoadSuccess && Ad is { CanShow: true };

    public bool IsServed => provider.Network.Serves(type);

    internal AdsIDs Ids { get; } = provider.ChoosePlatformAD_IDs(type);

    /// <summary>The network may put a fresh one in its place, and says <see cref="AdNotice.Loaded"/> again each time.</summary>
    protected virtual bool RenewsItself => false;

    protected AdsProvider Provider => provider;

    protected GameRoot Game => provider.Game;

    protected Clock Clock => Game.Clocks.Real;

    protected IAd? Ad { get; private set; }

    protected bool IsOffline => Game.InternetConnection.IsInternetOff;

    protected bool AreAdsRemoved => Game.GameUtilities.IsPurchasedNoAds;

    protected bool IsMemoryLow => Game.GameUtilities.CheckIsNotEnoughtMemory();

    private HashSet<AdNotice> heard = [];
    private Moment? limit;

    protected abstract void LoadFailed();

    protected virtual void Loaded()
    {
    }

    /// <summary>It has left the screen, and is dropped.</summary>
    protected virtual void Ended(bool hasFailed)
    {
    }

    protected void Raise(AdEvent what) => provider.Events.Raise((type, what));

    protected Moment After(double seconds, Action run) => Clock.After(seconds, run, provider.Life);

    /// <summary>Drops the one that is held, and asks the network for another.</summary>
    /// <param name="earned">Hears that this one was watched, also a moment after it has closed.</param>
    protected void Request(Action? earned = null)
    {
        ResetAd();
        Status = AdStatus.Requested;
        Raise(AdEvent.LoadRequested);
        var mine = heard;
        limit = After(LoadPatience, () => Hear(AdNotice.FailedToLoad));
        Try(() => Ad = provider.Network.Load(type, Ids.Choose(), Told), AdNotice.FailedToLoad);

        // A step later, so that a network which answers inside a call meets no half-made state.
        void Told(AdNotice notice) => After(0, () =>
        {
            if (notice == AdNotice.Earned) earned?.Invoke();
            else if (mine == heard) Hear(notice);
        });
    }

    protected void ShowFullScreen()
    {
        Status = AdStatus.Show;
        limit = After(OpenPatience, () => Hear(AdNotice.FailedToShow));
        Try(() => Ad!.Show(), AdNotice.FailedToShow);
    }

    /// <summary>Asks something of the network. When that throws, it is as if the network had said <paramref name="failure"/>.</summary>
    protected void Try(Action ask, AdNotice? failure = null)
    {
        try
        {
            ask();
        }
        catch (Exception e)
        {
            Game.Log.Warn($"The ad network failed ({type}): {e.Message}");
            var mine = heard;
            if (failure is { } notice) After(0, () => { if (mine == heard) Hear(notice); });
        }
    }

    private void Hear(AdNotice notice)
    {
        var isRenewed = RenewsItself && notice == AdNotice.Loaded && Status == AdStatus.LoadSuccess;
        if (!heard.Add(notice) && !isRenewed) return;
        switch (notice)
        {
            case AdNotice.Loaded when IsLoading || isRenewed:
                limit?.Cancel();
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
                limit?.Cancel();
                // A network that falls silent now would hold the player's input for good. What was watched is still paid.
                limit = After(ClosePatience, () => Hear(AdNotice.Closed));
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
        limit?.Cancel();
        var old = Ad;
        Ad = null;
        heard = [];
        Try(() => old?.Dispose());
    }
}
