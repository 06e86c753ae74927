using Dornapel.Game.Foundation;

namespace Dornapel.Game.Events.Team;

/// <summary>A jar on the team's bar.</summary>
/// <param name="GoalScore">In won levels of the whole team.</param>
/// <param name="FillerAmount">Where it stands, from 0 to 1.</param>
/// <param name="Picture">Its lid has the same name, with ".Lid".</param>
public sealed record TeamTreasureGiftBox(int GoalScore, float FillerAmount, string Picture, RewardList ContainsRewards)
{
    /// <summary>What one member gets.</summary>
    public RewardList DividedRewardsOfChest => ContainsRewards.DividedBy(Vexo_TeamFortuneController.Parts);
}
