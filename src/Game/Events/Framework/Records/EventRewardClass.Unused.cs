using Dornapel.Game.Foundation;

namespace Dornapel.Game.Events.Framework;

/// <summary>The simplest entry of a <see cref="RewardSheet"/>: the prize of a rank, of a target, or of both.</summary>
public sealed record EventRewardClass(RewardList rewardList, int Rank = 0, int Target = 0);
