using Dornapel.Game.Foundation;

namespace Dornapel.Game.Events.Team;

/// <summary>A chest on the team's bar.</summary>
/// <param name="GoalToReach">In stars of the whole team.</param>
/// <param name="TargetFillAmount">Where it stands, from 0 to 1.</param>
public sealed record Vexo_TeamQuestCheckPointRewardData(
    int GoalToReach, float TargetFillAmount, RewardChestType RewardChestType, RewardList RewardsOfChest)
{
    public const int Parts = 50;

    /// <summary>What one member gets.</summary>
    public RewardList DividedRewardsOfChest => RewardsOfChest.DividedBy(Parts);
}
