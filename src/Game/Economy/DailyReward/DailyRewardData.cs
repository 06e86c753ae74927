using Dornapel.Game.Foundation;

namespace Dornapel.Game.Economy;

/// <param name="TotalRewards">The gifts in order, starting with day 1.</param>
public sealed record DailyRewardData(
    IReadOnlyList<RewardList> TotalRewards, int UnlockLevel = Globalvariables.ShowDailyRewardAfterLevel) : IFigures
{
    public static string File => "daily-reward.json";

    public IEnumerable<string> Faults() =>
    [
        .. Check.AtLeast(UnlockLevel, 1, "unlockLevel"),
        .. Check.Each(TotalRewards, "totalRewards", min: DailyRewardLadder.Days),
        .. Check.Within(TotalRewards.Count, 0, DailyRewardLadder.Days, "the number of totalRewards"),
    ];
}
