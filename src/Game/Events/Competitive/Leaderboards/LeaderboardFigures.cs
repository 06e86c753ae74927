using Dornapel.Game.Foundation;

namespace Dornapel.Game.Events.Competitive;

/// <summary>The figures of the spring masters or the bomb dash.</summary>
/// <param name="BotTimersMin">A rival needs about so many seconds for a level, which brings him 3 to 5 points.</param>
/// <param name="StartReward">For joining, once in a period.</param>
/// <param name="RewardDataSO">For the first place.</param>
public sealed record LeaderboardFigures(int BotTimersMin, int BotTimersMax, RewardList StartReward, RewardList RewardDataSO)
{
    public IEnumerable<string> Faults(string place) =>
    [
        .. Check.AtLeast(BotTimersMin, 11, $"{place}, botTimersMin"),
        .. Check.Within(BotTimersMax, BotTimersMin + 1, Vexo_BotHandler.Stamina, $"{place}, botTimersMax"),
        .. StartReward.Faults($"{place}, startReward"),
        .. RewardDataSO.Faults($"{place}, rewardDataSO"),
    ];
}
