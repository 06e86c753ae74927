/*
 * Buys the pass from its purchase panel at step 3, then checks the lives, the reward show and the
 * pass panel that follows.
 */
namespace Dornapel.Game.Events.Season;

public sealed class SeasonPassBuyScene : PassScene
{
    protected override void Build()
    {
        ReachStep(3);
        var panel = Ui.Open(new Vexo_VerirEduzPurchaseUIPanel(Screens, OnclickClose: null));
        AdvanceTime(1.2);

        Step("activate", () => Click(panel.iapButton));
        Expect("it is bought, and gives eight lives", () =>
            Pass.IsSeasonPassPurchased && !panel.IsOpen && Game.HeartRefillTimer.GetLife == 8);
        Step("take the rewards", FinishShow);
        Step("watch the locks", () => AdvanceTime(4));
        // ReachStep claimed nothing, and the purchase itself pays only step 0's golden reward, so
        // row 3 is still due.
        Expect("the golden rewards of the reached steps can be claimed", () =>
            Ui.Panels is [Vexo_VerirEduzUIPanel pass] && pass.RowOf(3)!.Gold.rewardClaimButton.IsVisible);
    }
}
