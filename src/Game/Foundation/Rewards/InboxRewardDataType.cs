namespace Dornapel.Game.Foundation;

/// <summary>A reward that comes with a message.</summary>
public readonly record struct InboxRewardDataType(RewardTypes SelectRewardType, int Amount);
