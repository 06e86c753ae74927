using Dornapel.Game.PlayerData;

namespace Dornapel.Game.Economy;

public sealed class DailyRewardScene : EconomyScene
{
    protected override void Build()
    {
        Plug(new DailyRewardFeature());
        Game.SPrefs.SetInt(DBKeys.DailyRewardLastReward, 3);
        Game.SPrefs.DeleteKey(DBKeys.DailyRewardDate);
        var panel = OpenFromSide<DailyRewardScript>(DailyRewardFeature.ButtonName);

        Step("open the gift", () => Click(panel.GiftImage!));
        Expect("the fourth day's coins are paid", () => Coins == 550);
        LetTimePass("let it open");
        Step("double it", () => Click(Front<DayGiftShow>().WatchadBtn));
        Step("let it fly", () => PassTime(0.5));
        Expect("they are paid twice, and nothing is open", () => Coins == 600 && Ui.Panels.Count == 0);
        Step("look again", () => panel = OpenFromSide<DailyRewardScript>(DailyRewardFeature.ButtonName));
        Expect("there is no second gift today", () => panel.GiftImage is null);
    }
}
