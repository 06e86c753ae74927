/*
 * Opens the fourth gift from the side button, doubles its coins, and checks that the panel offers
 * no second gift on the same day.
 */
using Dornapel.Game.PlayerData;

namespace Dornapel.Game.Economy;

public sealed class DailyRewardScene : EconomyScene
{
    protected override void Build()
    {
        Plug(new DailyRewardFeature());
        Game.SPrefs.SetInt(DBKeys.DailyRewardLastReward, 3);
        // Without a stored date nothing counts as taken today, so after gift 3 the fourth is due.
        Game.SPrefs.DeleteKey(DBKeys.DailyRewardDate);
        var panel = OpenFromSide<DailyRewardScript>(DailyRewardFeature.ButtonName);

        Step("open the gift", () => Click(panel.GiftImage!));
        Expect("the fourth day's coins are paid", () => Coins == 500 + 50);
        LetTimePass("let it open");
        Step("double it", () => Click(Front<DayGiftShow>().WatchadBtn));
        Step("let the coins fly", () => AdvanceTime(0.5));
        Expect("the coins are paid twice, and no panel is open", () => Coins == 500 + 2 * 50 && Ui.Panels.Count == 0);
        // The next check reads the same variable, so it must hold the new panel.
        Step("look again", () => panel = OpenFromSide<DailyRewardScript>(DailyRewardFeature.ButtonName));
        Expect("there is no second gift today", () => panel.GiftImage is null);
    }
}
