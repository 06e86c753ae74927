using Dornapel.Game.Foundation;
using Dornapel.Platform.Logging;
using Dornapel.Platform.Time;

namespace Dornapel.Game.Home;

/// <summary>For testers: plays the tasks of the current room by themselves, one after the other and for no stars.</summary>
public sealed class AutoTaskController(HomeAreas areas, Clock clock, Life life, Log log)
{
    public double DelayBetweenTasks { get; set => field = Math.Max(0, value); } = 1;
    public HashSet<TaskType> AutoExecuteTaskTypes { get; } = [TaskType.Dusty, TaskType.Renovate, TaskType.OldNew];

    /// <summary>While this says no, the next task waits: for a dialogue, say.</summary>
    public Func<bool> MayGoOn { get; init; } = () => true;

    public bool IsProcessingQueue => processing is { IsRunning: true };
    public IReadOnlyList<int> QueuedTasks => [.. queue];

    public Signal<int> OnAutoTaskStarted { get; } = new(log);

    public Signal<(int Task, bool Success)> OnAutoTaskCompleted { get; } = new(log);

    private readonly Queue<int> queue = [];
    private Routine? processing;
    private IDisposable? listening;

    /// <summary>From now on whatever is offered is played, too, or no longer. What waits already is played either way.</summary>
    public void EnableAutoExecution(bool isEnabled = true)
    {
        listening?.Dispose();
        listening = isEnabled ? areas.TaskManager.OnTaskActivated.Listen(task => QueueTask(task.LocalNo), life) : null;
        if (!isEnabled) return;
        foreach (var task in areas.TaskManager.ActiveTasks) QueueTask(task.LocalNo);
    }

    public void ExecuteAvailableTasksInArea()
    {
        foreach (var task in areas.TaskManager.CurrentAreaTasks) QueueTask(task.LocalNo);
    }

    public void QueueTask(int task)
    {
        if (queue.Contains(task) || !ShouldAutoExecuteTask(task)) return;
        queue.Enqueue(task);
        if (!IsProcessingQueue) processing = clock.Run(ProcessTaskQueue(), life);
    }

    public void ClearQueue() => queue.Clear();

    private bool ShouldAutoExecuteTask(int task) =>
        areas.TaskManager.GetTaskDataByLocalId(task) is { } data && AutoExecuteTaskTypes.Contains(data.TaskType)
            && !areas.TaskManager.IsTaskCompleted(task);

    private IEnumerable<Wait> ProcessTaskQueue()
    {
        while (queue.Count > 0)
        {
            yield return Wait.Seconds(DelayBetweenTasks);
            yield return Wait.Until(() => !areas.Execution.IsTaskRunning && MayGoOn());
            if (!queue.TryDequeue(out var task) || !ShouldAutoExecuteTask(task)) continue;
            log.Debug($"AutoTaskController: Auto-executing task {task}. Queue size: {queue.Count}");
            OnAutoTaskStarted.Raise(task);
            areas.Execution.PlayTask(task, success => OnAutoTaskCompleted.Raise((task, success)), isFree: true);
        }
    }
}
