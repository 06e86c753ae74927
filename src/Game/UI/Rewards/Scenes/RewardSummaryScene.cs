/*
 * Shows the summary with the last eight rewards of Dozen and checks that continuing calls back
 * once and closes it.
 */
namespace Dornapel.Game.UI;

public sealed class RewardSummaryScene : RewardsScene
{
    protected override void Build()
    {
        Ui.Rewards.OnShowRewardsCollectionSummary([.. Dozen.Skip(4)], CallBack);
        AdvanceTime(4);

        Step("continue", () => Click(Front<RewardCollectionClaimer>().ContinueButton));
        Expect("the summary is closed", () => Calls == 1 && Ui.Panels.Count == 0);
    }
}
