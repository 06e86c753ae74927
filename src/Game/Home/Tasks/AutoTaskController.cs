/*
 * Moves task numbers through two queues. QueueTask puts eligible ones into taskQueue and starts
 * ProcessTaskQueue if it isn't running. That routine gives each number its own ExecuteTask
 * routine, which enters activeTasks and waits until it is at the head and the room is free. The
 * callback of a played task removes the head, which lets the next one go. Eligibility is checked
 * again at every stage, because a task can be completed while it waits.
 */
using Dornapel.Game.Foundation;
using Dornapel.Platform.Logging;
using Dornapel.Platform.Time;

namespace Dornapel.Game.Home;

/// <summary>For testers: plays the tasks of the current room automatically, one after another and without stars.</summary>
public sealed partial class AutoTaskController(InitializerManager areas, Clock clock, Life life, Log log)
{
    /// <summary>While this returns false, the next task waits, for example for the end of a dialogue.</summary>
    public Func<bool> MayGoOn { get; init; } = () => true;

    public bool IsProcessingQueue => processing is { IsRunning: true };

    /// <summary>The number of tasks that have left the queue but aren't finished. One of them plays, and the others wait.</summary>
    public int GetActiveTasks => activeTasks.Count;

    public Signal<int> OnAutoTaskStarted { get; } = new(log);

    public Signal<(int Task, bool Success)> OnAutoTaskCompleted { get; } = new(log);

    private readonly Queue<int> taskQueue = [];
    private readonly Queue<int> activeTasks = [];
    private readonly HashSet<TaskType> autoExecuteTaskTypes = [TaskType.Dusty, TaskType.Renovate, TaskType.OldNew];
    private double delayBetweenTasks = 1;
    /// <summary>
    /// Limits how many tasks may be in activeTasks, not how many play at the same time.
    /// </summary>
    private int maxConcurrentTasks = 3;
    private Routine? processing;
    private IDisposable? listening;

    /// <summary>Sets whether every offered task is queued. Tasks that are in the queue are played either way.</summary>
    public void EnableAutoExecution(bool isEnabled = true)
    {
        // Ends the earlier subscription first, so that enabling twice doesn't leave two listeners.
        listening?.Dispose();
        listening = isEnabled ? areas.TaskManager.OnTaskActivated.Listen(task => QueueTask(task.LocalNo), life) : null;
        LogDebug($"Auto execution {(isEnabled ? "enabled" : "disabled")}");
        // The listener hears only of later activations, so tasks already on offer are queued here.
        if (isEnabled) QueueMultipleTasks(areas.TaskManager.ActiveTasks);
    }

    public void SetMaxConcurrentTasks(int count)
    {
        // With a limit of 0, ProcessTaskQueue would wait forever for a free place.
        maxConcurrentTasks = Math.Max(1, count);
        LogDebug($"Max concurrent tasks set to {maxConcurrentTasks}");
    }

    public void SetDelayBetweenTasks(double seconds)
    {
        delayBetweenTasks = Math.Max(0, seconds);
        LogDebug($"Delay between tasks set to {delayBetweenTasks}s");
    }

    public void AddAutoExecuteTaskType(TaskType type)
    {
        if (autoExecuteTaskTypes.Add(type)) LogDebug($"Added {type} to auto-execute types");
    }

    /// <returns>Whether the type was listed.</returns>
    public bool RemoveAutoExecuteTaskType(TaskType type)
    {
        var wasListed = autoExecuteTaskTypes.Remove(type);
        if (wasListed) LogDebug($"Removed {type} from auto-execute types");
        return wasListed;
    }

    /// <summary>Queues the room's unfinished tasks of all listed types, even tasks that aren't offered yet.</summary>
    public void ExecuteAvailableTasksInArea()
    {
        // The count logged below is of eligible tasks, including those that QueueTask turns away
        // because they already wait.
        var available = areas.TaskManager.CurrentAreaTasks.Where(task => ShouldAutoExecuteTask(task.LocalNo)).ToList();
        QueueMultipleTasks(available);
        LogDebug(available.Count == 0
            ? "No tasks available for auto-execution" : $"Queued {available.Count} available tasks for execution");
    }

    public void QueueTask(int task)
    {
        if (taskQueue.Contains(task)) log.Warn($"AutoTaskController: Task {task} already in queue");
        // A number may be in only one of the queues, and only once. After it has left both, it can
        // be queued again if it is still unfinished.
        if (taskQueue.Contains(task) || activeTasks.Contains(task) || !ShouldAutoExecuteTask(task)) return;
        taskQueue.Enqueue(task);
        LogDebug($"Queued task {task}. Queue size: {taskQueue.Count}");
        // A running routine finds the new number by itself. It ends when the queue is empty, so
        // later numbers need a new one.
        if (!IsProcessingQueue) processing = clock.Run(ProcessTaskQueue(), life);
    }

    public void ClearQueue()
    {
        // Logs before clearing, while the count is still known. Tasks in activeTasks aren't
        // affected and still play.
        LogDebug($"Cleared queue ({taskQueue.Count} tasks)");
        taskQueue.Clear();
    }

    public void PrintQueueStatus() => new[]
    {
        "AutoTaskController Status:",
        $"- Auto Execution: {(listening is null ? "Disabled" : "Enabled")}",
        $"- Queue Size: {taskQueue.Count}",
        $"- Active Tasks: {GetActiveTasks}",
        $"- Processing Queue: {IsProcessingQueue}",
        $"- Max Concurrent: {maxConcurrentTasks}",
        $"- Delay Between Tasks: {delayBetweenTasks}s",
    }.ForEach(log.Info);

    private void QueueMultipleTasks(IEnumerable<TaskData> tasks)
    {
        foreach (var task in tasks) QueueTask(task.LocalNo);
    }

    private bool ShouldAutoExecuteTask(int task)
    {
        // An unknown number counts as not eligible.
        if (areas.TaskManager.GetTaskDataByLocalId(task) is not { } data || !autoExecuteTaskTypes.Contains(data.TaskType)) return false;
        if (!areas.TaskManager.IsTaskCompleted(task)) return true;
        LogDebug($"Task {task} already completed");
        return false;
    }

    private IEnumerable<Wait> ProcessTaskQueue()
    {
        while (taskQueue.Count > 0)
        {
            yield return Wait.Frames(1);
            yield return Wait.Until(() => GetActiveTasks < maxConcurrentTasks);
            // ClearQueue may have emptied the queue during the waits above.
            if (!taskQueue.TryDequeue(out var task)) break;
            if (!ShouldAutoExecuteTask(task))
            {
                LogDebug($"Skipping task {task} - no longer eligible for auto-execution");
                continue;
            }

            // Runs beside this loop, so that more tasks can line up. With a limit of 3 and long
            // tasks 4 to 7, task 4 plays, 5 and 6 wait in activeTasks, and 7 stays in taskQueue
            // until 4 has finished.
            clock.Run(ExecuteTask(task), life);
            // Counts from the hand-over, not from the end of the task.
            yield return Wait.Seconds(delayBetweenTasks);
        }

        LogDebug("Queue processing completed");
    }

    // The room plays only one task at a time, so each one waits for its turn.
    private IEnumerable<Wait> ExecuteTask(int task)
    {
        activeTasks.Enqueue(task);
        LogDebug($"Auto-executing task {task}. Active tasks: {GetActiveTasks}");
        OnAutoTaskStarted.Raise(task);
        // Peek finds an entry here, because a task's own number stays in the queue until its
        // callback.
        yield return Wait.Until(() => activeTasks.Peek() == task && !areas.Execution.IsTaskRunning && MayGoOn());
        // A task that is no longer eligible still reports a failure. Otherwise it would stay at
        // the head and block those behind it.
        if (ShouldAutoExecuteTask(task)) areas.Execution.PlayTask(task, OnTaskExecutionCompleted, isFree: true);
        else OnTaskExecutionCompleted(false);

        void OnTaskExecutionCompleted(bool success)
        {
            // The head is this task, since only the head gets past the wait. It leaves before the
            // signal, so listeners see a count without it.
            activeTasks.Dequeue();
            LogDebug($"Task {task} finished with result: {success}");
            OnAutoTaskCompleted.Raise((task, success));
        }
    }

    private void LogDebug(string line) => log.Debug($"AutoTaskController: {line}");
}
