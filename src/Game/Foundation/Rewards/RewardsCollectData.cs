namespace Dornapel.Game.Foundation;

/// <summary>The amount of one kind of reward that was collected. The field names are stored.</summary>
public sealed class RewardsCollectData
{
    public RewardTypes Reward_Type { get; set; }

    public int Amount { get; set; }
}
