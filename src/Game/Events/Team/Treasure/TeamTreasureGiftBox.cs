using Dornapel.Game.Foundation;

namespace Dornapel.Game.Events.Team;

/// <summary>A jar on the team's bar.</summary>
/// <param name="GoalScore">The number of levels that the whole team has to win.</param>
/// <param name="FillerAmount">The position on the bar, from 0 to 1.</param>
/// <param name="Picture">The name of the jar's picture. That of the lid has ".Lid" after it.</param>
public sealed record TeamTreasureGiftBox(int GoalScore, float FillerAmount, string Picture, RewardList ContainsRewards)
{
    /// <summary>One member's part of the rewards.</summary>
    public RewardList DividedRewardsOfChest => ContainsRewards.DividedBy(Vexo_TeamFortuneController.Parts);
}
