using Dornapel.Game.Foundation;
using Dornapel.Game.PlayerData;
using Dornapel.Platform.Logging;

namespace Dornapel.Game.Home;

/// <summary>Decides which tasks of the current room are on offer, and knows the progress of every room.</summary>
public sealed class TaskManager(DecorationSaveSystem save, AreaManager areas, AreaTaskProgressData progressData, MyDB player, Log log)
    : BaseInitializableSystem
{
    public AreaTaskProgressData ProgressData => progressData;

    public Signal<TaskData> OnTaskActivated { get; } = new(log);
    public Signal<AreaId> OnAreaTasksLoaded { get; } = new(log);

    /// <summary>Empty while another room is shown.</summary>
    public IReadOnlyList<TaskData> CurrentAreaTasks => areas.IsPlayableAreaLoaded ? areas.Active!.AreaTasks : [];

    /// <summary>The tasks on offer, in the order in which they were offered.</summary>
    public IReadOnlyList<TaskData> ActiveTasks =>
        [.. save.ActiveTaskList(save.CurrentAreaId).Where(task => !IsTaskCompleted(task)).Select(GetTaskDataByLocalId).OfType<TaskData>()];

    public int RemainingCurrentAreaTasks => CurrentAreaTasks.Count(task => !IsTaskCompleted(task.LocalNo));

    /// <summary>The number of open tasks in all rooms of both modes, from the current rooms on.</summary>
    public int RemainingTasks => (
        from current in new[] { save.GetCurrentAreaIdByMode(CharType.Character), save.GetCurrentAreaIdByMode(CharType.Pet) }
        from number in Enumerable.Range(1, areas.GetMaxAreaCount(current.Mode))
        where number >= current.Number
        let area = current with { Number = number }
        select GetTotalTasks(area) - GetCompletedTasks(area)).Sum();

    public bool IsCurrentAreaComplete => CurrentAreaTasks.Count > 0 && RemainingCurrentAreaTasks == 0;

    /// <summary>Returns the tasks that may be offered now. <paramref name="tasks"/> must be sorted by number.</summary>
    public static IEnumerable<TaskData> Candidates(IEnumerable<TaskData> tasks, AreaSaveData record) => tasks
        .Where(task => !record.IsTaskCompleted(task.LocalNo) && task.Requirements.All(record.IsTaskCompleted))
        // A task with ShowOnce ends the list unless all lower numbers are done. In a room with faults, a number may be below 1.
        .TakeWhile(task => !task.ShowOnce || Enumerable.Range(1, Math.Max(0, task.LocalNo - 1)).All(record.IsTaskCompleted));

    public TaskData? GetTaskDataByLocalId(int task) => CurrentAreaTasks.FirstOrDefault(data => data.LocalNo == task);

    public bool IsTaskCompleted(int task) => save.IsTaskCompleted(save.CurrentAreaId, task);

    public bool CanAfford(TaskData task) => player.GetRewardData(RewardTypes.Star) >= task.StarCost;

    public int GetTotalTasks(AreaId area) => TasksOf(area).Count;

    public int GetCompletedTasks(AreaId area) => TasksOf(area).Count(task => save.IsTaskCompleted(area, task));

    public bool IsAreaComplete(AreaId area) =>
        area.Number < save.GetCurrentAreaIdByMode(area.Mode).Number
        || (GetTotalTasks(area) > 0 && GetCompletedTasks(area) == GetTotalTasks(area));

    /// <summary>Returns the progress of a room in percent.</summary>
    public float GetAreaTaskProgress(AreaId area) =>
        IsAreaComplete(area) ? 100 : progressData.GetGivenTasksCalculatePercentage(area, save.GetAreaData(area)?.CompletedTasks ?? []);

    /// <summary>Offers the next tasks of the room that was just loaded, if that room is the current one.</summary>
    public override void Initialize()
    {
        if (!save.IsInitialized) log.Error("TaskManager: DecorationSaveSystem must be initialized first");
        else if (!areas.IsInitialized) log.Error("TaskManager: AreaManager must be initialized first");
        else
        {
            LoadCurrentAreaTasks();
            InitializeDone();
        }
    }

    /// <summary>Offers the tasks that have become available. A task stays on offer until it is done.</summary>
    public void FindAndActivateNextTask()
    {
        var record = save.EnsureAreaExists(save.CurrentAreaId);
        var newTasks = Candidates(CurrentAreaTasks, record).Where(task => !record.IsTaskActivated(task.LocalNo)).ToList();
        if (IsCurrentAreaComplete) log.Debug("TaskManager: No more tasks available in current area");
        if (newTasks.Count == 0) return;
        foreach (var task in newTasks) record.ActivateTask(task.LocalNo);
        save.SaveCurrentArea();
        foreach (var task in newTasks)
        {
            log.Debug($"TaskManager: Next active task: {task.TaskName} (Local: {task.LocalNo})");
            OnTaskActivated.Raise(task);
        }
    }

    private void LoadCurrentAreaTasks()
    {
        var current = save.CurrentAreaId;
        if (areas.Active is not { } shown)
            log.Warn("TaskManager: No area is currently loaded. Tasks will be loaded when an area is loaded.");
        // Another room is shown, which is normal during a visit.
        else if (shown.Id != current)
            log.Debug($"TaskManager: Loaded area ({shown.Id.Number}) doesn't match current area ({current.Number}). "
                + "Tasks will be loaded when areas match.");
        else if (CurrentAreaTasks.Count == 0) log.Warn($"TaskManager: No tasks found in area {current.Number}");
        else
        {
            RepairShares(current);
            FindAndActivateNextTask();
            OnAreaTasksLoaded.Raise(current);
        }
    }

    // The table of shares may not fit the tasks of a downloaded room. Then each task gets the same share of the progress.
    private void RepairShares(AreaId area)
    {
        var tasks = TasksOf(area);
        if (progressData.TasksOf(area).Order().SequenceEqual(tasks)) return;
        progressData.ClearSpecificArea(area);
        foreach (var task in tasks) progressData.AddTaskInfo(new(area.Mode, area.Number, task, 100f / tasks.Count));
    }

    private IReadOnlyList<int> TasksOf(AreaId area) =>
        areas.IsAreaLoaded(area) ? [.. areas.Active!.AreaTasks.Select(task => task.LocalNo)] : progressData.TasksOf(area);
}
