namespace Dornapel.Game.Foundation;

/// <summary>Rewards that come in a chest.</summary>
public sealed record MultiRewardDataScriptable(RewardList giveRewards, RewardChestType myChestType = RewardChestType.BRONZE)
    : RewardDataScriptable(giveRewards);
