namespace Dornapel.Game.Events.Season;

/// <summary>A key completes a step.</summary>
public sealed class SeasonPassStepScene : PassScene
{
    protected override void Build()
    {
        ReachStep(3, unclaimedFrom: 3);
        var panel = OpenPass();
        panel.seasonPassUIPanelAnimation.OnPlayKeyClaimAnimation();

        Expect("the step is not reached yet", () => !panel.RowOf(3)!.Free.rewardClaimButton.IsVisible);
        Step("watch", () => PassTime(5.5));
        Expect("now it is", () => !panel.seasonPassUIPanelAnimation.IsPlaying && panel.RowOf(3)!.Free.rewardClaimButton.IsVisible);
        Step("play it again, and press", () =>
        {
            panel.seasonPassUIPanelAnimation.OnPlayKeyClaimAnimation(panel.Close);
            PassTime(1);
            Click(panel.Header);
        });
        Expect("it stays open, as it really is", () =>
            panel is { IsOpen: true, Header.seasonPassProgressFill.Value: 0 } && panel.RowOf(3)!.Free.rewardClaimButton.IsVisible);
    }
}
