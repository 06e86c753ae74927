namespace Dornapel.Game.AdsAnalytics;

/// <summary>The advertisement that is shown when the player starts the game or comes back to it.</summary>
public sealed class AppOpenAd(AdsProvider provider) : AdFormat(provider, AdType.AppOpen)
{
    public const string AppOpenPlacement = "Initial";

    private static readonly TimeSpan Freshness = TimeSpan.FromHours(4);

    /// <summary>Whether an advertisement is permitted now. It may still have to be loaded.</summary>
    public bool IsAllowed => IsServed && !IsOffline && Provider.Master.CanShowAppOpenAd && !AreAdsRemoved && !Provider.IsShowingAds;

    public override bool IsReady => base.IsReady && Game.Calendar.Now < expireTime;

    private DateTime expireTime;
    private Action? appOpenCloseCallback;

    public void LoadAppOpenAd()
    {
        if (!IsAllowed || IsMemoryLow) Game.GameUtilities.StartAppOpenAdStatus = AdsMaster.Failed;
        else if (!IsReady && !IsLoading) Request();
    }

    /// <param name="closed">Called when the advertisement has left the screen or failed to open.</param>
    /// <returns>False if no advertisement is shown.</returns>
    public bool ShowAppOpenAd(Action? closed = null)
    {
        if (!IsReady || !IsAllowed) return false;
        appOpenCloseCallback = closed;
        ShowFullScreen();
        return true;
    }

    protected override void Loaded() => expireTime = Game.Calendar.Now + Freshness;

    protected override void LoadFailed()
    {
        if (!Ids.AreRemote) return;
        var hasNextUnit = Ids.Rotate(rounds: 1);
        if (hasNextUnit)
        {
            LoadAppOpenAd();
            return;
        }
        // All units have failed. A later request may try them all again.
        After(seconds: 2, () => Ids.FailCounter = 0);
    }

    protected override void Ended(bool hasFailed)
    {
        Provider.Guard(appOpenCloseCallback);
        if (!hasFailed) LoadAppOpenAd();
    }
}
