/*
 * Starts the animation that follows a purchase, and checks the golden column before time moves and
 * three seconds later.
 */
namespace Dornapel.Game.Events.Season;

/// <summary>The pass is bought, and its locks burst.</summary>
public sealed class SeasonPassLocksScene : PassScene
{
    protected override void Build()
    {
        ReachStep(2, isBought: true);
        var panel = OpenPass();
        panel.seasonPassUIPanelAnimation.OnPlayPassClaimAnimations();

        Expect("the locks are still there", () => panel.GetCells().All(row => row.Gold.lockObject!.IsVisible));
        Step("watch", () => AdvanceTime(3));
        // With step 2 reached, steps 0 to 2 are open: 0 is ticked, which leaves 1 and 2.
        Expect("the first reward, which came with the purchase, is ticked, and two can be claimed", () =>
            panel.RowOf(0)!.Gold.tickObject.IsVisible && panel.GetCells().Count(row => row.Gold.rewardClaimButton.IsVisible) == 2);
    }
}
