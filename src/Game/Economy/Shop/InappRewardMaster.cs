using Dornapel.Game.AdsAnalytics;
using Dornapel.Game.App;
using Dornapel.Game.Foundation;
using Dornapel.Game.PlayerData;

namespace Dornapel.Game.Economy;

/// <summary>The till: whatever the game sells is bought here, and nowhere else.</summary>
public static class InappRewardMaster
{
    extension(GameApp app)
    {
        /// <summary>
        /// Buying takes no money and succeeds at once: the pack is granted and marked in one write. A store that takes money would
        /// begin here. Null, and nothing is bought, when the pack is not on sale.
        /// </summary>
        /// <param name="pack">Its name in the statistics.</param>
        /// <param name="isOnSale">By what is stored. Without it the pack may be had again and again.</param>
        /// <param name="mark">Stores whatever else the purchase changes.</param>
        public Granted? Buy(MiscEvents pack, RewardList rewards, Func<bool>? isOnSale = null, Action? mark = null)
        {
            var bought = app.Game.Rewards.Claim(rewards, isOnSale ?? (() => true), () => mark?.Invoke());
            if (bought is null) return null;
            app.Analytics.CloudEvent.GameMiscEvent(pack, EventAction.success);
            app.Game.GameDelegates.Raise_OnAnyPurchaseSuccess();
            return bought;
        }

        /// <summary>Buys a pack that is always on sale, and lets the cart bring it.</summary>
        public void AddRewards(MiscEvents pack, RewardList rewards, Action? then = null) =>
            app.Ui.Rewards.OnPlayAnimations(app.Buy(pack, rewards), then);
    }
}
