using Dornapel.Game.Foundation;

namespace Dornapel.Game.Events.MiniGames;

/// <summary>What one cloche may hide: any amount from the least to the most. <see cref="RewardTypes.Coal"/> is the bomb.</summary>
public sealed record SecreatHatReward(RewardTypes SelectRewardType, int MinAmount = 0, int MaxAmount = 0);
