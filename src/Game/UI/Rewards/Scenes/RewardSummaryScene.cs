namespace Dornapel.Game.UI;

public sealed class RewardSummaryScene : RewardsScene
{
    protected override void Build()
    {
        Ui.Rewards.OnShowRewardsCollectionSummary([.. Dozen.Skip(4)], CallBack);
        PassTime(4);

        Step("go on", () => Click(Front<RewardCollectionClaimer>().ContinueButton));
        Expect("it is over", () => Calls == 1 && Ui.Panels.Count == 0);
    }
}
