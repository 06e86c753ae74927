using Dornapel.Game.Foundation;

namespace Dornapel.Game.Events.MiniGames;

/// <summary>A reward that a cloche may hide. <see cref="RewardTypes.Coal"/> is the bomb, which stops the round.</summary>
public sealed record SecreatHatReward(RewardTypes SelectRewardType, int MinAmount = 0, int MaxAmount = 0);
