using Dornapel.Platform.Time;

namespace Dornapel.Game.AdsAnalytics;

/// <summary>Shows an advertisement over the loading screen, if one comes in time.</summary>
public sealed class AppOpenShowOnStart(GameRoot game, AdsMaster ads)
{
    /// <summary>The loading screen has to stay: an advertisement may still come, or is being shown. Never so for long.</summary>
    public bool CanWaitLoadingScreen { get; private set; }

    public void Start(Life life) => game.Clocks.Real.Run(GameStartAppOpenLoad(), life);

    /// <summary>The player is in the game: whatever comes now comes too late.</summary>
    public void AfterLoadingComplete() => CanWaitLoadingScreen = false;

    private IEnumerable<Wait> GameStartAppOpenLoad()
    {
        if (!game.RemoteConfiguration.CanShowAppOpenStartAd) yield break;
        CanWaitLoadingScreen = true;
        yield return Until(() => game.GameUtilities.StartAppOpenAdStatus != AdsMaster.Unknown);
        if (CanWaitLoadingScreen && ads.Provider?.AppOpen.ShowAppOpenAd(AfterLoadingComplete) == true) yield return Until(() => false);
        AfterLoadingComplete();
    }

    private Wait Until(Func<bool> isSo)
    {
        var deadline = game.Clocks.Real.Now + game.RemoteConfiguration.StartAdsWaitTime;
        return Wait.Until(() => isSo() || !CanWaitLoadingScreen || game.Clocks.Real.Now > deadline, every: 0.1);
    }
}
