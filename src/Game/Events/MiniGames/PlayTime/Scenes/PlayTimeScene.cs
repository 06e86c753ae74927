using Dornapel.Game.Events.Framework;
using Dornapel.Game.PlayerData;
using Dornapel.Game.UI;

namespace Dornapel.Game.Events.MiniGames;

public sealed class PlayTimeScene : EventScene
{
    protected override void Build()
    {
        Reach(EventKeys.PlayTime);
        Game.SPrefs.SetInt(DBKeys.onlineRewardHighestStreak, 45);
        var timer = App.Plug(new PlayTimeFeature()).Timer!;
        timer.AddSeconds(16 * 60 + 48);
        timer.ClaimedReward(1);
        timer.ClaimedReward(2);
        var page = Ui.Open(new Vexo_PlayTimeRewardController(Ui, timer));
        Expect("the milestone counts all minutes", () => page.fillImage.Text == "16/30 Min");
        Step("reach the next step", timer.IncreaseCurrentStep);
        Step("claim it", () => Click(page.spawnedCards.First(cell => cell.Step == 4).claimBtn));
        Expect("it is claimed", () => timer.IsRewardIsClaimed(4));
    }
}
