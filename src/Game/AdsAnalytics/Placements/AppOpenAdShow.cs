/*
 * Minimising arms an offer, and the next resume uses it up. If nothing stands in the way, a
 * routine covers the game with the loader, loads the advertisement, waits for it and shows it.
 */
using Dornapel.Game.UI;
using Dornapel.Platform.Time;

namespace Dornapel.Game.AdsAnalytics;

/// <summary>Shows an advertisement when the player comes back to a minimised game. Switching between windows shows none.</summary>
public sealed class AppOpenAdShow(Ui ui, AdsMaster ads)
{
    private const int MaxSecondsToWait = 20;

    private bool canShowAd;
    private Routine? offer;

    public void Start(Life life)
    {
        ui.Game.Minimised.Listen(OnMinimised, life);
        ui.Game.Resumed.Listen(() => Offer(life), life);
    }

    private void OnMinimised() => canShowAd = true;

    private void Offer(Life life)
    {
        // Read before the flag is cleared. A refused resume clears it too, so the game must be
        // minimised again.
        var isDue = canShowAd && offer is not { IsRunning: true } && !ui.Game.GameUtilities.IsPurchaseRunning;
        canShowAd = false;
        if (isDue && ads.Provider is { IsInitDone: true, AppOpen: { IsAllowed: true } ad })
            offer = ui.Stage.Clocks.Real.Run(WaitAndShowAppOpen(ad), life);
    }

    private IEnumerable<Wait> WaitAndShowAppOpen(AppOpenAd ad)
    {
        ui.Game.Log.Debug("|=>| AppOpen Ad: show app open ad!!!");
        // One second longer than the longest wait, so the loader doesn't end first.
        ui.Loader.OnForSomeTime(MaxSecondsToWait + 1);
        ad.LoadAppOpenAd();
        yield return Wait.Seconds(1);
        // One second has already passed, so at most 19 more follow, 20 in all.
        for (var waited = 1; ad.IsLoading && waited < MaxSecondsToWait; waited++) yield return Wait.Seconds(1);
        ui.Loader.Off();
        ad.ShowAppOpenAd();
    }
}
