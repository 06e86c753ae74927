/*
 * Plays the daily bonus on one open panel, from a stored streak of 3 whose next reward is day 4.
 * The steps build on each other: a look at a later day, a claim, a midnight, and a jump to the
 * last day.
 */
using Dornapel.Game.PlayerData;
using Dornapel.Platform.Input;

namespace Dornapel.Game.Economy;

public sealed class DailyBonusScene : EconomyScene
{
    protected override void Build()
    {
        var feature = Plug(new DailyBonusFeature());
        // A streak that ends at the next midnight means that today's reward is still unclaimed.
        Game.SPrefs.SetString(DBKeys.DailyBonusRewardTimer, Timers.Text(Game.Days.Tomorrow));
        Game.SPrefs.SetInt(DBKeys.dailyRewardIndexNew, 4);
        Game.SPrefs.SetInt(DBKeys.dailyRewardStreak, 3);
        Game.SPrefs.SetInt(DBKeys.bestDailyRewardStreak, 12);
        var panel = feature.OpenPanel()!;

        Step("press the reward of day 6", () => Click(panel.Cells.First(cell => cell.MycardIndex == 6).MyRewardImage));
        Expect("a bubble opens", () => Ui.Bubble.IsShown);
        Step("close it", Ui.Bubble.HidePopUp);
        Step("claim", () => Type(Key.Enter));
        Step("take the chest", SkipShows);
        // The claim raises the stored streak from 3 to 4 and moves the deadline a day further, so
        // no cell has a claim button.
        Expect("day 4 is paid and ticked", () => Coins == 500 + 50 && feature.Bonus!.Streak == 4 && panel.currentActiveClaimBtn is null);
        Step("leave the panel open over midnight", () => Game.Calendar.Jump(TimeSpan.FromDays(1)));
        LetTimePass("wait");
        Expect("day 5 can be claimed", () => panel.Cells.First(cell => cell.MycardIndex == 5).ClaimBtn is not null);
        // Once the last day is claimed, the next day wraps to 1 and DayOnTrack is one past the
        // end, which ticks every cell.
        Step("come to the last day", () => feature.Bonus!.MakeDue(feature.Bonus.GetItemCount()));
        Step("claim that", () => Type(Key.Enter));
        Step("take its chest", SkipShows);
        Expect("all days are ticked", () => panel.Cells.All(cell => cell.MyRewardStatus == Vexo_DailyRewardCell.RewardStatus.previous));
    }
}
