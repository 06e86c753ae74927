/*
 * Shows the hunt at 60% of its fourth task, where the button leads on instead of claiming.
 */
using Dornapel.Game.Events.Framework;
using Dornapel.Game.UI;

namespace Dornapel.Game.Events.Season;

public sealed class TaskHuntScene : LadderScene
{
    protected override void Build()
    {
        var feature = Plug(EventKeys.TaskHunt, new TaskHuntFeature());
        AdvanceLadder(feature.Hunt!, steps: 3, shareOfNext: 0.6);
        var popup = Ui.Open(new GranyMissionPopUp(Ui, feature.Hunt!, feature.Shown!));

        Step("go on", () => Click(popup.ContinueButton));
        Expect("the panel has closed without a claim", () => !popup.IsOpen && feature.Hunt!.CurrentCompletedSteps == 3);
        // The step is opened directly, because the map with its help button has closed by now.
        Step("ask for help", () => Ui.Open(new GrannyMissionHintPopup(Ui, feature.Shown!, feature.Hunt!.Current!)));
    }
}
