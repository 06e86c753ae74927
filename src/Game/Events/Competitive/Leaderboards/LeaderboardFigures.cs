using Dornapel.Game.Foundation;

namespace Dornapel.Game.Events.Competitive;

/// <summary>The figures of Spring Masters or Bomb Dash.</summary>
/// <param name="BotTimersMin">The approximate minimum number of seconds that a rival needs for a level.</param>
/// <param name="StartReward">The reward for joining, once in a period.</param>
/// <param name="RewardDataSO">The reward for the first place.</param>
public sealed record LeaderboardFigures(int BotTimersMin, int BotTimersMax, RewardList StartReward, RewardList RewardDataSO)
{
    public IEnumerable<string> Faults(string at) =>
    [
        // The fastest rival needs 10 seconds less than this for a level, and must need at least 1.
        .. Check.AtLeast(BotTimersMin, 11, $"{at}, botTimersMin"),
        .. Check.Within(BotTimersMax, BotTimersMin + 1, Vexo_BotHandler.MaxPlaySeconds, $"{at}, botTimersMax"),
        .. StartReward.Faults($"{at}, startReward"),
        .. RewardDataSO.Faults($"{at}, rewardDataSO"),
    ];
}
