using Dornapel.Platform.Time;

namespace Dornapel.Game.Home;

/// <summary>For testers: plays the tasks of the current room by themselves, one after the other and for no stars.</summary>
public sealed class AutoTaskController(HomeAreas areas, Clock clock, Life life)
{
    public double DelayBetweenTasks { get; set => field = Math.Max(0, value); } = 1;
    public HashSet<TaskType> AutoExecuteTaskTypes { get; } = [TaskType.Dusty, TaskType.Renovate, TaskType.OldNew];

    /// <summary>While this says no, the next task waits: for a dialogue, say.</summary>
    public Func<bool> MayGoOn { get; init; } = () => true;

    public bool IsProcessingQueue => processing is { IsRunning: true };
    public IReadOnlyList<int> QueuedTasks => [.. queue];

    private readonly Queue<int> queue = [];
    private Routine? processing;

    /// <summary>From now on whatever is offered is played, too.</summary>
    public void EnableAutoExecution()
    {
        areas.TaskManager.OnTaskActivated.Listen(task => QueueTask(task.LocalNo), life);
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
            if (queue.TryDequeue(out var task) && ShouldAutoExecuteTask(task)) areas.Execution.PlayTask(task, isFree: true);
        }
    }
}
