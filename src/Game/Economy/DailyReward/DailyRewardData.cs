using Dornapel.Game.Foundation;

namespace Dornapel.Game.Economy;

/// <param name="TotalRewards">The gifts of the seven days, in order.</param>
public sealed record DailyRewardData(
    IReadOnlyList<RewardList> TotalRewards, int UnlockLevel = Globalvariables.ShowDailyRewardAfterLevel) : IFigures
{
    public static string File => "daily-reward.json";

    public IEnumerable<string> Faults() =>
    [
        .. Check.AtLeast(UnlockLevel, 1, "unlockLevel"),
        // Exactly seven gifts: the first line refuses fewer, the second more.
        .. Check.Each(TotalRewards, "totalRewards", min: DailyRewardLadder.Days),
        .. Check.Within(TotalRewards.Count, 0, max: DailyRewardLadder.Days, "the number of totalRewards"),
    ];
}
