/*
 * Presses the bank's button once on a bought pass and checks that it pays the last step as well.
 */
namespace Dornapel.Game.Events.Season;

public sealed class SeasonPassEndScene : PassScene
{
    protected override void Build()
    {
        ReachStep(30, moreKeys: 18, unclaimedFrom: 30, isBought: true);
        var panel = OpenPass();
        // Read after ReachStep, whose claims can pay coins too, so the difference covers only the
        // press below.
        var coins = Coins;
        AdvanceTime(0.5);

        Step("claim the bank", () => Click(panel.seasonPassCoinChestUI!.claimButtonParent));
        Expect("the last step's chests, the bank's three portions and its fixed coins are paid", () => Coins == coins + 1200 + 300 + 200);
        Step("take them", FinishShow);
        Expect("nothing is left", () => !panel.seasonPassCoinChestUI!.claimButtonParent.IsVisible && !Pass.HasClaimAvailable);
    }
}
