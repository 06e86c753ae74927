namespace Dornapel.Game.Foundation;

/// <summary>One reward: so much of this.</summary>
public readonly partial record struct RewardDataType(RewardTypes SelectRewardType, int Amount);
