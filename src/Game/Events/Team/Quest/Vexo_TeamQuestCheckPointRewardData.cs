using Dornapel.Game.Foundation;

namespace Dornapel.Game.Events.Team;

/// <summary>A chest on the team's bar.</summary>
/// <param name="GoalToReach">The number of stars that the whole team needs.</param>
/// <param name="TargetFillAmount">The position on the bar, from 0 to 1.</param>
public sealed record Vexo_TeamQuestCheckPointRewardData(
    int GoalToReach, float TargetFillAmount, RewardChestType RewardChestType, RewardList RewardsOfChest)
{
    /// <summary>The number of parts in a chest's rewards. Each member gets one of them, whatever the size of the team.</summary>
    public const int Parts = 50;

    /// <summary>One member's part of the rewards.</summary>
    public RewardList DividedRewardsOfChest => RewardsOfChest.DividedBy(Parts);
}
