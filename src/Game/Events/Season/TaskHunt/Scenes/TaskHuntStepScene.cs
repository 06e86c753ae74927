/*
 * Runs a RepeatedTask through the panel that claims by itself, so no step presses a claim button.
 */
using Dornapel.Game.Events.Framework;
using Dornapel.Game.Foundation;
using Dornapel.Game.UI;

namespace Dornapel.Game.Events.Season;

/// <summary>A step that can be claimed again and again, with a score that is enough for one claim.</summary>
public sealed class TaskHuntStepScene : LadderScene
{
    protected override void Build()
    {
        var feature = Plug(EventKeys.TaskHunt, new TaskHuntFeature());
        var task = new RepeatedTask(feature.Hunt!, new(EventGoalTarget.RedCandy, 30, RewardChestType.BRONZE, [new(RewardTypes.Coin, 50)]));
        task.AddScore(42);
        var panel = Ui.Open(new GrannyMissionPopupManager(Ui, task, feature.Shown!));

        Step("take the reward", TakeChest);
        // The claim leaves 12 of 42 points, too few for another 30, so the count stays at 1. The
        // panel itself stays open.
        Expect("it is paid once", () =>
            task.GetScore() == 42 - 30 && task.GetRecord().currentIndex == 1 && Ui.Panels.SequenceEqual([panel]));
        Step("reset the step", task.ResetKeys);
        // Without a stored record, GetRecord returns a new one with index 0.
        Expect("nothing is left", () => task.GetScore() == 0 && task.GetRecord().currentIndex == 0);
    }
}
