/*
 * Plays the claim of the last task, which pays two chests, one for the task and one for the grand
 * prize, and then returns the hunt to its first task.
 */
using Dornapel.Game.Events.Framework;
using Dornapel.Game.UI;

namespace Dornapel.Game.Events.Season;

/// <summary>The last task is done.</summary>
public sealed class TaskHuntClaimScene : LadderScene
{
    protected override void Build()
    {
        var feature = Plug(EventKeys.TaskHunt, new TaskHuntFeature());
        // Goes to the last task, and reaches its goal.
        feature.Hunt!.SetGrannyMissionLastReward();
        AdvanceLadder(feature.Hunt, steps: 0, shareOfNext: 1);
        var popup = Ui.Open(new GranyMissionPopUp(Ui, feature.Hunt, feature.Shown!));

        Step("claim", () => Click(popup.ContinueButton));
        Step("take the task's reward", TakeChest);
        Step("take the grand prize", TakeChest);
        // The step after the last wraps round to 0 and its progress is cleared. The map must have
        // closed as well.
        Expect("the hunt begins again", () => feature.Hunt is { CurrentCompletedSteps: 0, CurrentCollectedAmount: 0 }
            && Ui.Panels.Count == 0);
    }
}
