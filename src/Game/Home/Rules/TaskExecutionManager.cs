using Dornapel.Game.Foundation;
using Dornapel.Game.PlayerData;

namespace Dornapel.Game.Home;

/// <summary>Carries out one task at a time. The payment and the completion are stored together, before anything is shown.</summary>
public sealed class TaskExecutionManager(GameRoot game, DecorationSaveSystem save, TaskManager tasks)
{
    /// <summary>Null while none is running.</summary>
    public TaskData? CurrentTask { get; private set; }

    public bool IsTaskRunning => CurrentTask is not null;

    /// <summary>Shows a task in the room, and calls back at the end. If this is null, a task ends at once.</summary>
    public Action<TaskData, Action>? CallAreaManagerTask { get; set; }

    public Signal<TaskData> OnTaskStarted { get; } = new(game.Log);
    public Signal<TaskData> OnTaskCompleted { get; } = new(game.Log);
    public Signal<(int Task, string Reason)> OnTaskFailed { get; } = new(game.Log);

    private Action<bool>? onFinishCallback;

    /// <summary>
    /// Returns false and takes nothing if another task is running, this task is unknown or done, or the player has too few stars.
    /// </summary>
    /// <param name="onFinish">Called exactly once: with true on completion, with false if the task is refused or cancelled.</param>
    /// <param name="isFree">For testers, who need no stars.</param>
    public bool PlayTask(int taskId, Action<bool>? onFinish = null, bool isFree = false)
    {
        if (IsTaskRunning) return Refuse();
        var task = tasks.GetTaskDataByLocalId(taskId);
        if (task is null)
        {
            var reason = $"Task data not found for task {taskId}";
            game.Log.Error($"TaskExecutionManager: {reason}");
            OnTaskFailed.Raise((taskId, reason));
            return Refuse();
        }

        if (tasks.IsTaskCompleted(taskId)) return Refuse();
        var isPaid = SaveTaskCompletion(task, isFree ? 0 : task.StarCost);
        if (!isPaid) return Refuse();

        CurrentTask = task;
        onFinishCallback = onFinish;
        OnTaskStarted.Raise(task);
        try
        {
            if (CallAreaManagerTask is null) Finish(task);
            else CallAreaManagerTask(task, () => Finish(task));
        }
        catch (Exception e)
        {
            game.Log.Error($"Task {taskId} of {task.Room} can't be shown", e);
            Finish(task);
        }

        return true;

        bool Refuse()
        {
            onFinish?.Invoke(false);
            return false;
        }
    }

    /// <summary>Ends the running task without waiting for its animation, because the room is no longer shown.</summary>
    public void FinishCurrentTask()
    {
        if (CurrentTask is { } task) Finish(task);
    }

    /// <summary>Stops waiting for the animation. The task stays done, because it was paid for, but isn't reported as completed.</summary>
    public void CancelCurrentTask()
    {
        if (CurrentTask is not { } task) return;
        var onFinish = Release();
        OnTaskFailed.Raise((task.LocalNo, "Task cancelled"));
        onFinish?.Invoke(false);
    }

    /// <summary>Ends the current task, and returns its callback.</summary>
    private Action<bool>? Release()
    {
        var onFinish = onFinishCallback;
        CurrentTask = null;
        onFinishCallback = null;
        tasks.FindAndActivateNextTask();
        return onFinish;
    }

    /// <summary>Pays for a task and stores it as done. Returns false if the player has too few stars.</summary>
    private bool SaveTaskCompletion(TaskData task, int stars)
    {
        var isPaid = false;
        game.PaidDeeds.Keep(PayAndMark);
        return isPaid;

        // Returns the deed that was paid for, or null if the player has too few stars.
        string? PayAndMark()
        {
            isPaid = stars == 0 || game.MyDB.Spend(RewardTypes.Star, stars);
            if (!isPaid) return null;
            save.SetTaskCompleted(task.Room, task.LocalNo, isCompleted: true);

            // The first look counts until the player has chosen one.
            if (task.IsChoiceTask) save.SetSelectedChoice(task.Room, task.LocalNo, choice: 0);
            save.SaveArea(task.Room);

            // The player needs no lesson about tasks any more: 1 means that it was seen.
            game.SPrefs.SetInt(DBKeys.IsAreaTutorialAvalible, 1);
            return PaidDeeds.Of(DecorationSaveSystem.KeyOf(task.Room.Mode), $"{task.Room.Number}.{task.LocalNo}");
        }
    }

    private void Finish(TaskData task)
    {
        if (!ReferenceEquals(CurrentTask, task)) return;
        var onFinish = Release();
        OnTaskCompleted.Raise(task);
        onFinish?.Invoke(true);
        game.Vexo_GameDelegates.Raise_AreaTaskCompleted();
    }
}
