namespace Dornapel.Game.Foundation;

/// <summary>A reward as it comes with a message.</summary>
public readonly record struct InboxRewardDataType(RewardTypes SelectRewardType, int Amount);
