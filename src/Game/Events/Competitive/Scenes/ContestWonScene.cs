/*
 * Walks through the show after a won league, from the cup to the flight of the prize. The coins
 * are compared with the balance from before the show, and the callback must have run at the end.
 */
using Dornapel.Game.Events.Framework;
using Dornapel.Game.Foundation;
using Dornapel.Game.UI;

namespace Dornapel.Game.Events.Competitive.Scenes;

public sealed class ContestWonScene : RivalScene
{
    protected override void Build()
    {
        Ui.Ads = new InstantAds();
        var league = Join(Plug(new ChefLeagueFeature(), EventKeys.ChefLeague).Contest!, minutesAgo: 19, points: 5000);
        Events.EndNow(EventKeys.ChefLeague);
        var coins = Coins;
        // Read while the prize is still pending, as the measure for both payments below.
        var prize = league.Rules.PendingRewards.AmountOf(RewardTypes.Coin);
        var isOver = false;
        league.ShowWin(() => isOver = true);
        var won = (ContestWon)Ui.Panels[^1];

        Step("let the cup arrive", () => AdvanceTime(3));
        Expect("nothing is paid yet", () => Coins == coins);
        Step("claim", () => Click(won.ClaimButton));
        Expect("the chest opens, and the prize is paid", () => Ui.Panels is [Vexo_RewardChestClaimUI] && Coins == coins + prize);
        Step("let the chest open", () => AdvanceTime(3));
        // The chest panel opens only with the claim, so it is looked up when this step runs.
        Step("double the prize", () => Click(((Vexo_RewardChestClaimUI)Ui.Panels[0]).WatchAdButton));
        // The claim paid the prize once, and doubling pays the same amount again.
        Expect("the prize is paid twice", () => Coins == coins + 2 * prize);
        Step("collect the prize", () => Click(((Vexo_RewardChestClaimUI)Ui.Panels[0]).TapToClaimButton));
        Step("let the prize fly", () => AdvanceTime(4));
        Expect("the show is over", () => isOver && Ui.Panels.Count == 0);
    }
}
