/*
 * Plays the feast's end from the home screen: the bar pays the last step, the grand prize follows,
 * and the completed feast's page is opened and closed.
 */
using Dornapel.Game.Events.Framework;
using Dornapel.Game.UI;

namespace Dornapel.Game.Events.Season;

/// <summary>The last step is claimed on the home screen.</summary>
public sealed class BoosterFeastGrandPrizeScene : LadderScene
{
    protected override void Build()
    {
        var feature = Plug(EventKeys.BoosterFeast, new BoosterFeastFeature());
        var feast = feature.Feast!;
        var isPaid = false;
        // Claims all steps but the last, and fills the last.
        AdvanceLadder(feast, feast.Steps.Count - 1, shareOfNext: 1);
        // The bar is built with the home screen, so the steps below need this first.
        OpenHome();

        // The callback sets isPaid when the whole collection is over, which the check after the
        // coins land relies on.
        Step("start paying the last step", () => feature.Bar!.StartCollection(() => isPaid = true));
        Step("take the step's reward", TakeChest);
        Step("claim the grand prize", () => Click(Ui.Panels.OfType<FeastGrandPrizePanel>().Single().ClaimButton));
        Step("let the coins land", () => AdvanceTime(2));
        Expect("the feast is complete", () => isPaid && feast.myState == BoosterHarvestEventState.COMPLETED);
        Step("open the feast's page", () => feature.Shown!.UnlockedBtnClick());
        Step("press the chest", () => Click(((Vexo_BoosterFeastController)Ui.Panels[0]).Reward));
        Expect("a bubble shows the grand prize", () => Ui.Bubble.IsShown);
        Step("close the page", () => Ui.Panels[0].Close());
        // The feature hides the bar when the page closes and the feast is COMPLETED, so the page
        // must be closed first.
        Expect("the feast's bar is gone", () => !feature.Bar!.IsVisible);
    }
}
