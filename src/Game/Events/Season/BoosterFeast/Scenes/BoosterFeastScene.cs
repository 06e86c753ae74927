/*
 * Shows the feast's page partway through, then tries a locked step and the help panel.
 */
using Dornapel.Game.Events.Framework;
using Dornapel.Game.UI;

namespace Dornapel.Game.Events.Season;

public sealed class BoosterFeastScene : LadderScene
{
    protected override void Build()
    {
        var feast = Plug(EventKeys.BoosterFeast, new BoosterFeastFeature()).Feast!;
        // With 8 steps claimed, the ninth (index 8) is current and 56% full.
        AdvanceLadder(feast, steps: 8, shareOfNext: 0.56);
        var page = Ui.Open(new Vexo_BoosterFeastController(Ui, feast));

        Step("press a locked step", () =>
        {
            // The list shows the last steps first, so its third row is still locked.
            var row = page.myInfiniteScroll.Shown.Single(shown => shown.Index == 2).Row;
            // Completed and current cards have no press handler, so the bubble depends on picking
            // a locked one.
            Click(row.Children.OfType<Vexo_BoosterFeastCard>().Single().Card);
        });
        Expect("it says what is missing", () => Ui.Bubble.IsShown);
        Step("ask for help", () => Ui.Open(new Vexo_CollectionEvent_HintPanel(Ui, feast.currentCollectionStep.targetType)));
    }
}
