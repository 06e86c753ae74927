/*
 * Listens to room tasks for as long as the app lives, and turns each start and completion into a
 * statistics event that also updates the session's last task. Without the rooms feature there is
 * nothing to listen to.
 */
using Dornapel.Game.AdsAnalytics;
using Dornapel.Game.App;

namespace Dornapel.Game.Home;

/// <summary>Reports each task that the player begins or finishes to the statistics.</summary>
public sealed class TaskReportsFeature : IFeature
{
    public void PlugInto(GameApp app)
    {
        if (app.Find<RoomsFeature>()?.Areas.Execution is not { } tasks) return;
        tasks.OnTaskStarted.Listen(task => Report(PlayEvents.Start, task), app.Life);
        tasks.OnTaskCompleted.Listen(task => Report(PlayEvents.Complete, task), app.Life);

        void Report(string type, TaskData task)
        {
            app.Analytics.PlayEvents.TaskEvent(type, task.Room.Number, $"{task.Room.Mode}", task.LocalNo);
            app.Analytics.Session.SetLastTask($"Task {task.LocalNo}");
        }
    }
}
