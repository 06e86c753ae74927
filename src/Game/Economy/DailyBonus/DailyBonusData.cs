using Dornapel.Game.Foundation;

namespace Dornapel.Game.Economy;

/// <param name="AllDaysRewards">The rewards in order, starting with day 1.</param>
public sealed record DailyBonusData(int UnlockLevel, IReadOnlyList<RewardList> AllDaysRewards) : IFigures
{
    public static string File => "daily-bonus.json";

    public IEnumerable<string> Faults() =>
    [
        .. Check.AtLeast(UnlockLevel, 1, "unlockLevel"),
        // The days have to reach the first milestone.
        .. Check.Each(AllDaysRewards, "allDaysRewards", min: Vexo_DailyBonusRewardController.mileStonGap),
    ];
}
