/*
 * Opens a chest, doubles its rewards through an advertisement and claims them, then repeats the
 * show with 1, 3, 7 and 12 rewards to try different layouts.
 */
using static Dornapel.Game.Foundation.RewardTypes;

namespace Dornapel.Game.UI;

public sealed class RewardChestScene : RewardsScene
{
    /// <summary>
    /// Looked up anew at each use, because every chest is a new panel.
    /// </summary>
    private Vexo_RewardChestClaimUI Chest => Front<Vexo_RewardChestClaimUI>();

    protected override void Build()
    {
        AddCounters();
        Ui.Ads = new InstantAds();
        var granted = Grant([new(TapBreaker, 2), new(Coin, 250), new(Unlimited_Life, 30), new(MagicBowl, 1)]);
        Ui.Rewards.PlayRewardChestAnimation(granted, CallBack, isVisibleWatchAd: true);
        AdvanceTime(2.5);

        Step("double the rewards", () => Click(Chest.WatchAdButton));
        // The 250 coins are second in the list, hence index 1. The player's data already holds all
        // 500, and the counter stays 500 behind until they land.
        Expect("twice the coins are shown, but not counted yet",
            () => Chest.seasonPassInfoPopUpRewards[1].Amount.Text == "500" && Coins.Value == Game.MyDB.GetRewardData(Coin) - 500);
        Step("claim the rewards", () => Click(Chest.TapToClaimButton));
        LetTimePass("let the backpack leave");
        Expect("the show is over, and the coins are counted", () => Calls == 1 && Ui.Panels.Count == 0 && AreCoinsCounted);
        foreach (var count in new[] { 1, 3, 7, 12 })
        {
            Step($"open a chest with {count}", () => Ui.Rewards.PlayRewardChestAnimation(Grant([.. Dozen.Take(count)])));
            LetTimePass("wait");
            // Each chest has to be claimed before the next one, which would otherwise wait in the
            // queue behind it.
            Step("claim the rewards", () => Click(Chest.TapToClaimButton));
            LetTimePass("wait");
        }
    }
}
