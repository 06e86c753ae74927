using Dornapel.Platform.Scene;

namespace Dornapel.Game.UI;

/// <summary>Shows one node while an advertisement is loading, and another once it is ready.</summary>
public sealed class RewardedAdLoadController
{
    public RewardedAdLoadController(Ui ui, Node? loadingObject, Node? adObject)
    {
        var life = (adObject ?? loadingObject)?.Life;
        if (life is null) return;
        ui.Game.Vexo_GameDelegates.onRewardedAdLoaded.Listen(CheckAdCallback, life);
        CheckAdCallback(ui.Ads.IsReady);
        ui.Ads.LoadRewardedAd(placement: "WatchAdButton");

        void CheckAdCallback(bool isLoaded)
        {
            loadingObject?.IsVisible = !isLoaded && ui.Ads.IsServed;
            adObject?.IsVisible = isLoaded;
        }
    }
}
