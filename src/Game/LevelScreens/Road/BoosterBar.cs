using Dornapel.Game.App;
using Dornapel.Game.Economy;
using Dornapel.Game.Foundation;
using Dornapel.Game.PlayerData;
using Dornapel.Game.UI;

namespace Dornapel.Game.LevelScreens;

/// <summary>Refills the boosters under the board: any of them for coins, and one of them for an advertisement, once a level.</summary>
internal sealed class BoosterBar(GameApp app, LevelScreenExtraMoveHandler extras)
{
    public void Follow(LevelVisit visit)
    {
        if (!visit.IsReal) return;
        foreach (var button in visit.Screen.Boosters)
        {
            var gift = new Gift(app, extras, button);
            app.Ui.Follow(button, () => button.isWatchAdButtonShow = gift.IsOffered);
            button.Missed += type =>
            {
                if (gift.IsOffered) gift.WatchAds();
                else app.Find<BoosterOfferFeature>()?.OpenNotEnoughBooster(type, button.RefreshAfterBuy);
            };
        }
    }

    private sealed class Gift(GameApp app, LevelScreenExtraMoveHandler extras, Match3BoosterItem button) : IAdRewardProvider
    {
        /// <summary>
        /// Whether the player has none of these boosters, and can get some for an advertisement. Each level offers only one kind: one
        /// that the player lacked at its start, or else the first that runs out.
        /// </summary>
        public bool IsOffered
        {
            get
            {
                var isEmpty = !button.IsLocked && app.Game.MyDB.GetRewardData(button.BoosterType) < 1;
                if (isWatchAd || !isEmpty || !app.Ui.Ads.IsReady) return false;
                // If the level offers no kind yet, it offers this one from now on.
                return extras.ChangeAdBooster(button.BoosterType);
            }
        }

        /// <summary>Whether the advertisement has been watched in this level.</summary>
        private bool isWatchAd;

        public void WatchAds() => app.Ui.Ads.ShowRewardedAd(this, shown: null, WatchAdTypes.BoosterWatchAd);

        public void GiveAdWatchReward()
        {
            if (isWatchAd) return;
            isWatchAd = true;
            app.Game.MyDB.Grant(Booster.Of(button.BoosterType)!.Reward, app.Game.Globalvariables.ExtraBoosterInMatch3SceneViaAd);
            if (button.IsOnStage) button.RefreshAfterBuy();
        }
    }
}
