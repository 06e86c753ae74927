/*
 * Plays the show of a newly reached step twice: once to its end, and once cut short by a press on
 * the header.
 */
namespace Dornapel.Game.Events.Season;

/// <summary>A key completes a step.</summary>
public sealed class SeasonPassStepScene : PassScene
{
    protected override void Build()
    {
        ReachStep(3, unclaimedFrom: 3);
        var panel = OpenPass();
        panel.seasonPassUIPanelAnimation.OnPlayKeyClaimAnimation();

        Expect("the show begins before the step is reached", () => !panel.RowOf(3)!.Free.rewardClaimButton.IsVisible);
        Step("watch", () => AdvanceTime(5.5));
        Expect("the show ends with the step reached", () =>
            !panel.seasonPassUIPanelAnimation.IsPlaying && panel.RowOf(3)!.Free.rewardClaimButton.IsVisible);
        Step("play it again, and skip it before it closes the page", () =>
        {
            // Closing is what would follow the show. The skip comes after one second of it, and
            // must drop this call.
            panel.seasonPassUIPanelAnimation.OnPlayKeyClaimAnimation(then: panel.Close);
            AdvanceTime(1);
            Click(panel.Header);
        });
        // Step 3 is reached with no keys beyond it, so the bar towards the next step is empty.
        Expect("the page stays open, and shows what is stored", () =>
            panel is { IsOpen: true, Header.seasonPassProgressFill.Value: 0 } && panel.RowOf(3)!.Free.rewardClaimButton.IsVisible);
    }
}
