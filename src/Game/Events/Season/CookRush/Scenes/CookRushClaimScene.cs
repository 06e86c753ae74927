/*
 * Plays the page's chain of chest openings: one step is claimed beforehand, and a single gift of
 * sweets then fills the next two.
 */
using Dornapel.Game.Events.Framework;
using Dornapel.Game.UI;

namespace Dornapel.Game.Events.Season;

/// <summary>Two chests are earned at once.</summary>
public sealed class CookRushClaimScene : LadderScene
{
    protected override void Build()
    {
        var feature = Plug(EventKeys.CookRush, new CookRushFeature());
        var rush = feature.Rush!;
        AdvanceLadder(rush, steps: 1);
        // The fourth step must need more than 20 sweets, or this gift would fill a third chest.
        rush.AddIntoCollection(rush.Steps[1].Goal + rush.Steps[2].Goal + 20);
        var view = Ui.Open(new Vexo_CookRushEventUIView(Ui, rush, feature.Shown!));

        Step("take the first chest", TakeChest);
        Step("take the second chest", TakeChest);
        Expect("the other 20 sweets are in the next step", () =>
            view.IsOpen && rush is { CurrentCompletedSteps: 3, CurrentCollectedAmount: 20 });
    }
}
