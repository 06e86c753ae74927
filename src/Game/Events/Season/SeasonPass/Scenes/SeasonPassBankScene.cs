namespace Dornapel.Game.Events.Season;

/// <summary>A key completes the last step, and the bank opens.</summary>
public sealed class SeasonPassBankScene : PassScene
{
    protected override void Build()
    {
        ReachStep(30, unclaimedFrom: 30, isBought: true);
        var panel = OpenPass();
        panel.seasonPassUIPanelAnimation.OnPlayKeyClaimAnimation();

        Step("watch", () => PassTime(6));
        Expect("the bank can be claimed", () => panel.seasonPassCoinChestUI!.claimButtonParent.IsVisible);
    }
}
