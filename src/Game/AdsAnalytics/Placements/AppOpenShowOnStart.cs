using Dornapel.Platform.Time;

namespace Dornapel.Game.AdsAnalytics;

/// <summary>Shows an advertisement over the loading screen, if one is loaded in time.</summary>
public sealed class AppOpenShowOnStart(GameRoot game, AdsMaster ads)
{
    /// <summary>Whether the loading screen must stay, because an advertisement is shown or may still come. Limited by a time-out.</summary>
    public bool CanWaitLoadingScreen { get; private set; }

    public void Start(Life life) => game.Clocks.Real.Run(GameStartAppOpenLoad(), life);

    /// <summary>Stops waiting for an advertisement, or for its end.</summary>
    public void AfterLoadingComplete() => CanWaitLoadingScreen = false;

    private IEnumerable<Wait> GameStartAppOpenLoad()
    {
        if (!game.RemoteConfiguration.CanShowAppOpenStartAd) yield break;
        CanWaitLoadingScreen = true;
        yield return Until(() => game.GameUtilities.StartAppOpenAdStatus != AdsMaster.Unknown);
        var isShown = false;
        if (CanWaitLoadingScreen && ads.Provider is { } provider) isShown = provider.AppOpen.ShowAppOpenAd(closed: AfterLoadingComplete);
        // This wait ends when the advertisement closes, or with the time-out.
        if (isShown) yield return Until(() => false);
        AfterLoadingComplete();
    }

    private Wait Until(Func<bool> condition)
    {
        var deadline = game.Clocks.Real.Now + game.RemoteConfiguration.StartAdsWaitTime;
        return Wait.Until(() => condition() || !CanWaitLoadingScreen || game.Clocks.Real.Now > deadline, every: 0.1);
    }
}
