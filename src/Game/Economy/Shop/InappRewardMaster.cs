using Dornapel.Game.AdsAnalytics;
using Dornapel.Game.App;
using Dornapel.Game.Foundation;
using Dornapel.Game.PlayerData;

namespace Dornapel.Game.Economy;

/// <summary>Handles every purchase in the game.</summary>
public static class InappRewardMaster
{
    extension(GameApp app)
    {
        /// <summary>
        /// Grants a pack and marks it as bought, in one write. Buying takes no money: a store that takes money would start here. Returns
        /// null, and changes nothing, if the pack isn't on sale.
        /// </summary>
        /// <param name="pack">The name in the statistics.</param>
        /// <param name="isOnSale">Checks in the save whether the pack can be bought.</param>
        /// <param name="mark">Stores whatever else the purchase changes.</param>
        /// <param name="id">The id of a pack that can be bought once a day, or null for any other pack.</param>
        public Granted? Buy(MiscEvents pack, RewardList rewards, Func<bool>? isOnSale = null, Action? mark = null, string? id = null)
        {
            var cooldowns = new PackCooldowns(app.Game);
            var bought = app.Game.Rewards.Claim(rewards, CanBuy, MarkAsBought);
            if (bought is null) return null;
            app.Analytics.CloudEvent.GameMiscEvent(pack, EventAction.success);
            app.Game.GameDelegates.Raise_OnAnyPurchaseSuccess();
            return bought;

            bool CanBuy() => (id is null || !cooldowns.IsCoolingDown(id)) && (isOnSale is null || isOnSale());

            void MarkAsBought()
            {
                if (id is not null)
                {
                    cooldowns.Begin(id);
                    app.Game.PaidDeeds.SetDeed(cooldowns.DeedOf(id));
                }
                // Runs last, because it may replace the deed.
                mark?.Invoke();
            }
        }

        /// <summary>Buys a pack that is available once a day, and shows a cart that brings the rewards.</summary>
        /// <returns>False if the player has taken it today.</returns>
        public bool AddRewards(MiscEvents pack, RewardList rewards, string id, Action? then = null)
        {
            var bought = app.Buy(pack, rewards, id: id);
            if (bought is null) return false;
            app.Ui.Rewards.OnPlayAnimations(bought, then);
            return true;
        }
    }
}
