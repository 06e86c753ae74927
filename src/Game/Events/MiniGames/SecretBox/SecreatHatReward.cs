using Dornapel.Game.Foundation;

namespace Dornapel.Game.Events.MiniGames;

/// <summary>A reward that a cloche may hide, with the range of its amount. <see cref="RewardTypes.Coal"/> is the bomb.</summary>
public sealed record SecreatHatReward(RewardTypes SelectRewardType, int MinAmount = 0, int MaxAmount = 0);
