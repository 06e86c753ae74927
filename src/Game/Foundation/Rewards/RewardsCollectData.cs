namespace Dornapel.Game.Foundation;

/// <summary>How much of one kind of reward was collected. Stored with these field names.</summary>
public sealed class RewardsCollectData
{
    public RewardTypes Reward_Type { get; set; }

    public int Amount { get; set; }
}
