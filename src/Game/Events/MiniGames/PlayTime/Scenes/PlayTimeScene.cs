/*
 * Tests the page from a prepared state, with a stored best, minutes already played and two claimed
 * steps, then reaches one more step and claims it by a click.
 */
using Dornapel.Game.Events.Framework;
using Dornapel.Game.PlayerData;
using Dornapel.Game.UI;

namespace Dornapel.Game.Events.MiniGames;

public sealed class PlayTimeScene : EventScene
{
    protected override void Build()
    {
        Reach(EventKeys.PlayTime);
        const int bestMinutes = 45;
        Game.SPrefs.SetInt(DBKeys.onlineRewardHighestStreak, bestMinutes);
        var timer = App.Plug(new PlayTimeFeature()).Timer!;
        // Makes 1008 seconds. The bar is expected to show 16, so the last 48 seconds do not count
        // as a minute.
        timer.AddSeconds(16 * 60 + 48);
        timer.ClaimedReward(1);
        timer.ClaimedReward(2);
        var page = Ui.Open(new Vexo_PlayTimeRewardController(Ui, timer));
        Expect("16 of the milestone's 30 minutes are played", () => page.fillImage.Text == "16/30 min");
        Step("reach step 4, at 20 minutes", timer.IncreaseCurrentStep);
        // First throws if step 4 is not among the rows on show.
        Step("claim its reward", () => Click(page.spawnedCards.First(cell => cell.Step == 4).claimBtn));
        Expect("the reward is claimed", () => timer.IsRewardIsClaimed(4));
    }
}
