/*
 * Plays the key animation on a bought pass whose keys exactly complete step 30, then checks that
 * the bank's claim button shows.
 */
namespace Dornapel.Game.Events.Season;

/// <summary>A key completes the last step, and the bank opens.</summary>
public sealed class SeasonPassBankScene : PassScene
{
    protected override void Build()
    {
        const int lastStep = 30;
        // Claims steps 0 to 29 on both tracks, so step 30 stays due.
        ReachStep(lastStep, unclaimedFrom: lastStep, isBought: true);
        var panel = OpenPass();
        panel.seasonPassUIPanelAnimation.OnPlayKeyClaimAnimation();

        Step("watch", () => AdvanceTime(6));
        Expect("the bank can be claimed", () => panel.seasonPassCoinChestUI!.claimButtonParent.IsVisible);
    }
}
