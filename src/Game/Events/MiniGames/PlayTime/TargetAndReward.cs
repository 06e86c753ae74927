using Dornapel.Game.Foundation;

namespace Dornapel.Game.Events.MiniGames;

/// <param name="TargetAmount">Minutes of play since the game was started.</param>
public sealed record TargetAndReward(int TargetAmount, RewardList Reward);
