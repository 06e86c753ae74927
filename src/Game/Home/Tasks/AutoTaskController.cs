using Dornapel.Game.Foundation;
using Dornapel.Platform.Logging;
using Dornapel.Platform.Time;

namespace Dornapel.Game.Home;

/// <summary>For testers: plays the tasks of the current room by themselves, one after the other and for no stars.</summary>
public sealed class AutoTaskController(InitializerManager areas, Clock clock, Life life, Log log)
{
    public double DelayBetweenTasks { get; set => field = Math.Max(0, value); } = 1;
    public HashSet<TaskType> AutoExecuteTaskTypes { get; } = [TaskType.Dusty, TaskType.Renovate, TaskType.OldNew];

    /// <summary>While this says no, the next task waits: for a dialogue, say.</summary>
    public Func<bool> MayGoOn { get; init; } = () => true;

    public bool IsProcessingQueue => processing is { IsRunning: true };
    public IReadOnlyList<int> GetQueuedTasks => [.. taskQueue];

    public Signal<int> OnAutoTaskStarted { get; } = new(log);

    public Signal<(int Task, bool Success)> OnAutoTaskCompleted { get; } = new(log);

    private readonly Queue<int> taskQueue = [];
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

    /// <summary>Also those that are not on offer yet.</summary>
    public void ExecuteAvailableTasksInArea() => QueueMultipleTasks(areas.TaskManager.CurrentAreaTasks);

    public void QueueTask(int task)
    {
        if (taskQueue.Contains(task) || !ShouldAutoExecuteTask(task)) return;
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
        $"- Queue Size: {taskQueue.Count}", $"- Active Tasks: {(areas.Execution.IsTaskRunning ? 1 : 0)}",
        $"- Processing Queue: {IsProcessingQueue}", "- Max Concurrent: 1", $"- Delay Between Tasks: {DelayBetweenTasks}s",
    }.ForEach(log.Info);

    private void QueueMultipleTasks(IEnumerable<TaskData> tasks)
    {
        foreach (var task in tasks) QueueTask(task.LocalNo);
    }

    private bool ShouldAutoExecuteTask(int task) =>
        areas.TaskManager.GetTaskDataByLocalId(task) is { } data && AutoExecuteTaskTypes.Contains(data.TaskType)
            && !areas.TaskManager.IsTaskCompleted(task);

    private IEnumerable<Wait> ProcessTaskQueue()
    {
        while (taskQueue.Count > 0)
        {
            yield return Wait.Seconds(DelayBetweenTasks);
            yield return Wait.Until(() => !areas.Execution.IsTaskRunning && MayGoOn());
            if (!taskQueue.TryDequeue(out var task)) break;
            if (ShouldAutoExecuteTask(task)) ExecuteTask(task);
            else Tell($"Skipping task {task} - no longer eligible for auto-execution");
        }

        Tell("Queue processing completed");
    }

    private void ExecuteTask(int task)
    {
        Tell($"Auto-executing task {task}. Queue size: {taskQueue.Count}");
        OnAutoTaskStarted.Raise(task);
        areas.Execution.PlayTask(task, OnTaskExecutionCompleted, isFree: true);

        void OnTaskExecutionCompleted(bool success)
        {
            Tell($"Task {task} finished with result: {success}");
            OnAutoTaskCompleted.Raise((task, success));
        }
    }

    private void Tell(string line) => log.Debug($"AutoTaskController: {line}");
}
