using Dornapel.Game.Foundation;
using Dornapel.Platform.Logging;
using Dornapel.Platform.Time;

namespace Dornapel.Game.Home;

/// <summary>For testers: plays the tasks of the current room by themselves, one after the other and for no stars.</summary>
public sealed partial class AutoTaskController(InitializerManager areas, Clock clock, Life life, Log log)
{
    /// <summary>While this says no, the next task waits: for a dialogue, say.</summary>
    public Func<bool> MayGoOn { get; init; } = () => true;

    public bool IsProcessingQueue => processing is { IsRunning: true };

    /// <summary>Those that have left the queue: the one that plays, and those that wait for their turn.</summary>
    public int GetActiveTasks => activeTasks.Count;

    public Signal<int> OnAutoTaskStarted { get; } = new(log);

    public Signal<(int Task, bool Success)> OnAutoTaskCompleted { get; } = new(log);

    private readonly Queue<int> taskQueue = [];
    private readonly Queue<int> activeTasks = [];
    private readonly HashSet<TaskType> autoExecuteTaskTypes = [TaskType.Dusty, TaskType.Renovate, TaskType.OldNew];
    private double delayBetweenTasks = 1;
    private int maxConcurrentTasks = 3;
    private Routine? processing;
    private IDisposable? listening;

    /// <summary>From now on whatever is offered is played, too, or no longer. What waits already is played either way.</summary>
    public void EnableAutoExecution(bool isEnabled = true)
    {
        listening?.Dispose();
        listening = isEnabled ? areas.TaskManager.OnTaskActivated.Listen(task => QueueTask(task.LocalNo), life) : null;
        Tell($"Auto execution {(isEnabled ? "enabled" : "disabled")}");
        if (isEnabled) QueueMultipleTasks(areas.TaskManager.ActiveTasks);
    }

    public void SetMaxConcurrentTasks(int count) => Tell($"Max concurrent tasks set to {maxConcurrentTasks = Math.Max(1, count)}");

    public void SetDelayBetweenTasks(double seconds) => Tell($"Delay between tasks set to {delayBetweenTasks = Math.Max(0, seconds)}s");

    public void AddAutoExecuteTaskType(TaskType type)
    {
        if (autoExecuteTaskTypes.Add(type)) Tell($"Added {type} to auto-execute types");
    }

    /// <returns>Whether it was listed.</returns>
    public bool RemoveAutoExecuteTaskType(TaskType type)
    {
        var wasListed = autoExecuteTaskTypes.Remove(type);
        if (wasListed) Tell($"Removed {type} from auto-execute types");
        return wasListed;
    }

    /// <summary>Also those that are not on offer yet.</summary>
    public void ExecuteAvailableTasksInArea()
    {
        var available = areas.TaskManager.CurrentAreaTasks.Where(task => ShouldAutoExecuteTask(task.LocalNo)).ToList();
        QueueMultipleTasks(available);
        Tell(available.Count == 0 ? "No tasks available for auto-execution" : $"Queued {available.Count} available tasks for execution");
    }

    public void QueueTask(int task)
    {
        if (taskQueue.Contains(task)) log.Warn($"AutoTaskController: Task {task} already in queue");
        if (taskQueue.Contains(task) || activeTasks.Contains(task) || !ShouldAutoExecuteTask(task)) return;
        taskQueue.Enqueue(task);
        Tell($"Queued task {task}. Queue size: {taskQueue.Count}");
        if (!IsProcessingQueue) processing = clock.Run(ProcessTaskQueue(), life);
    }

    public void ClearQueue()
    {
        Tell($"Cleared queue ({taskQueue.Count} tasks)");
        taskQueue.Clear();
    }

    public void PrintQueueStatus() => new[]
    {
        "AutoTaskController Status:", $"- Auto Execution: {(listening is null ? "Disabled" : "Enabled")}",
        $"- Queue Size: {taskQueue.Count}", $"- Active Tasks: {GetActiveTasks}",
        $"- Processing Queue: {IsProcessingQueue}", $"- Max Concurrent: {maxConcurrentTasks}",
        $"- Delay Between Tasks: {delayBetweenTasks}s",
    }.ForEach(log.Info);

    private void QueueMultipleTasks(IEnumerable<TaskData> tasks)
    {
        foreach (var task in tasks) QueueTask(task.LocalNo);
    }

    private bool ShouldAutoExecuteTask(int task)
    {
        if (areas.TaskManager.GetTaskDataByLocalId(task) is not { } data || !autoExecuteTaskTypes.Contains(data.TaskType)) return false;
        if (!areas.TaskManager.IsTaskCompleted(task)) return true;
        Tell($"Task {task} already completed");
        return false;
    }

    private IEnumerable<Wait> ProcessTaskQueue()
    {
        while (taskQueue.Count > 0)
        {
            yield return Wait.Frames(1);
            yield return Wait.Until(() => GetActiveTasks < maxConcurrentTasks);
            if (!taskQueue.TryDequeue(out var task)) break;
            if (!ShouldAutoExecuteTask(task))
            {
                Tell($"Skipping task {task} - no longer eligible for auto-execution");
                continue;
            }

            clock.Run(ExecuteTask(task), life);
            yield return Wait.Seconds(delayBetweenTasks);
        }

        Tell("Queue processing completed");
    }

    // The room plays one task at a time and refuses a second, so each waits for its turn.
    private IEnumerable<Wait> ExecuteTask(int task)
    {
        activeTasks.Enqueue(task);
        Tell($"Auto-executing task {task}. Active tasks: {GetActiveTasks}");
        OnAutoTaskStarted.Raise(task);
        yield return Wait.Until(() => activeTasks.Peek() == task && !areas.Execution.IsTaskRunning && MayGoOn());
        if (ShouldAutoExecuteTask(task)) areas.Execution.PlayTask(task, OnTaskExecutionCompleted, isFree: true);
        else OnTaskExecutionCompleted(false);

        void OnTaskExecutionCompleted(bool success)
        {
            activeTasks.Dequeue();
            Tell($"Task {task} finished with result: {success}");
            OnAutoTaskCompleted.Raise((task, success));
        }
    }

    private void Tell(string line) => log.Debug($"AutoTaskController: {line}");
}
