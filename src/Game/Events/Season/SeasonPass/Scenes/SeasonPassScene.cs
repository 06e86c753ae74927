/*
 * Walks through the page of a pass that isn't bought: a locked reward, a look into a box, a free
 * claim, and both ways to the purchase. Each step builds on the state that the one before it left,
 * so their order matters.
 */
namespace Dornapel.Game.Events.Season;

public sealed class SeasonPassScene : PassScene
{
    protected override void Build()
    {
        ReachStep(7, moreKeys: 2, unclaimedFrom: 7);
        var panel = OpenPass();
        panel.rewardsScrollView.JumpTo(6, alignment: 0);
        AdvanceTime(0.5);

        Step("press a locked reward", () => Click(panel.RowOf(7)!.Gold.Card));
        Expect("a bubble says why", () => Ui.Bubble.IsShown);
        Step("look into a box", () =>
        {
            Ui.Bubble.HidePopUp();
            Click(panel.RowOf(8)!.Gold.Card);
        });
        Step("claim the free reward", () =>
        {
            Ui.Bubble.HidePopUp();
            Click(panel.RowOf(7)!.Free.rewardClaimButton);
        });
        Step("take the reward", FinishShow);
        Expect("the reward is ticked", () => panel.RowOf(7)!.Free is { tickObject.IsVisible: true, rewardClaimButton.IsVisible: false });
        Step("press Activate, and close the offer", () =>
        {
            Click(panel.ActivateButton);
            AdvanceTime(0.8);
            Click(((Vexo_VerirEduzPurchaseUIPanel)Ui.Panels[^1]).Cross!);
        });
        // The pass can still be bought, which shows that closing the offer with its cross bought
        // nothing.
        Expect("the pass is open again", () => Ui.Panels is [Vexo_VerirEduzUIPanel] && Pass.CanPurchaseSeasonPass);
        Step("go to the top", () =>
        {
            // The offer took the place of the first page, so the page that is open now has to be
            // fetched again.
            panel = (Vexo_VerirEduzUIPanel)Ui.Panels[0];
            panel.SnapToZero();
        });
        Step("buy the golden reward there", () => Click(panel.RowOf(0)!.Gold.BuyButton!));
        Expect("that button leads to the purchase, too", () => Ui.Panels is [Vexo_VerirEduzPurchaseUIPanel]);
    }
}
