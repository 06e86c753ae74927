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
        /// <param name="isOnSale">By what is stored.</param>
        /// <param name="mark">Stores whatever else the purchase changes.</param>
        /// <param name="id">Of a pack that has no end of its own: it rests for a day before it can be had again.</param>
        public Granted? Buy(MiscEvents pack, RewardList rewards, Func<bool>? isOnSale = null, Action? mark = null, string? id = null)
        {
            var rests = new PackRests(app.Game);
            var bought = app.Game.Rewards.Claim(
                rewards, () => (id is null || !rests.Rests(id)) && (isOnSale is null || isOnSale()), () =>
                {
                    if (id is not null) rests.Begin(id);
                    if (mark is not null) mark();
                    else if (id is not null) app.Game.PaidDeeds.Name(rests.DeedOf(id));
                });
            if (bought is null) return null;
            app.Analytics.CloudEvent.GameMiscEvent(pack, EventAction.success);
            app.Game.GameDelegates.Raise_OnAnyPurchaseSuccess();
            return bought;
        }

        /// <summary>Buys a pack that can be had once a day, and lets the cart bring it.</summary>
        /// <returns>Whether it could be had.</returns>
        public bool AddRewards(MiscEvents pack, RewardList rewards, string id, Action? then = null)
        {
            if (app.Buy(pack, rewards, id: id) is not { } bought) return false;
            app.Ui.Rewards.OnPlayAnimations(bought, then);
            return true;
        }
    }
}
