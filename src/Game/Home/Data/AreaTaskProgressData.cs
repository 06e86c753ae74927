/*
 * Keeps a flat list of entries, each giving one task's share of its room, and adds them up into
 * the percentages of progress bars. The queries filter the list anew on each call, so AddTaskInfo
 * and ClearSpecificArea take effect at once. A task that is listed twice counts once, with the
 * share of its later entry: TasksOf drops the repeats, and GetTaskIndex searches from the end.
 * Faults reports the rooms whose shares don't add up to 100.
 */
using Dornapel.Game.Foundation;

namespace Dornapel.Game.Home;

/// <summary>Each task's share of its room's progress bar, also for rooms that aren't loaded.</summary>
public sealed partial record AreaTaskProgressData(List<AreaTaskProgressData.TaskProgressInfo> AllTasksProgress) : IFigures
{
    public static string File => "area-progress.json";

    /// <summary>Returns the sum of the tasks' shares in percent, rounded to two decimals.</summary>
    public float GetGivenTasksCalculatePercentage(AreaId area, IEnumerable<int> tasks) =>
        (float)Math.Round(tasks.Distinct().Sum(task => (decimal)GetTaskPercentage(area, task)), 2, MidpointRounding.ToEven);

    /// <summary>
    /// A task without an entry has the index -1, for which ElementAtOrDefault gives null, so its
    /// share is 0.
    /// </summary>
    public float GetTaskPercentage(AreaId area, int task) =>
        AllTasksProgress.ElementAtOrDefault(GetTaskIndex(area, task))?.TaskPercentage ?? 0;

    public IReadOnlyList<int> TasksOf(AreaId area) => [.. Of(area).Select(info => info.TaskNo).Distinct()];

    public int GetTotalTasks(AreaId area) => TasksOf(area).Count;

    public float GetAreaProgress(AreaId area) => GetGivenTasksCalculatePercentage(area, TasksOf(area));

    public IReadOnlyList<int> GetAvailableAreas(CharType mode) =>
        [.. AllTasksProgress.Where(info => info.CharType == mode).Select(info => info.AreaNo).Distinct().Order()];

    /// <summary>Returns the position of the task's last entry in the list, or -1 if it has none.</summary>
    public int GetTaskIndex(AreaId area, int task) => AllTasksProgress.FindLastIndex(info => info.Room == area && info.TaskNo == task);

    /// <summary>
    /// Appends without looking for an earlier entry of the same task. If there is one, the new
    /// share replaces it in the sums.
    /// </summary>
    public void AddTaskInfo(TaskProgressInfo info) => AllTasksProgress.Add(info);

    public void ClearSpecificArea(AreaId area) => AllTasksProgress.RemoveAll(info => info.Room == area);

    public IEnumerable<string> PrintStatistics()
    {
        yield return "=== Area Task Progress Statistics ===";
        yield return $"Total tasks tracked: {AllTasksProgress.Count}";
        foreach (var mode in AllTasksProgress.GroupBy(info => info.CharType))
        {
            yield return $"\n{mode.Key}:";
            foreach (var number in GetAvailableAreas(mode.Key))
            {
                var area = new AreaId(mode.Key, number);
                yield return $"  Area {number}: {GetTotalTasks(area)} tasks ({GetAreaProgress(area)}% total)";
            }
            // Counts entries, so a task that is listed twice adds 2 here, but only 1 to the line
            // of its area.
            yield return $"  Total: {mode.Count()} tasks";
        }
    }

    /// <summary>
    /// The exact comparison with 100 works because the sum is made in decimal and rounded: 33.33 +
    /// 33.33 + 33.34 gives 100, without a remainder from float arithmetic.
    /// </summary>
    public IEnumerable<string> Faults() =>
        from area in AllTasksProgress.Select(info => info.Room).Distinct()
        where GetAreaProgress(area) != 100
        select $"the shares of {area} add up to {GetAreaProgress(area)}. Make it 100.";

    private IEnumerable<TaskProgressInfo> Of(AreaId area) => AllTasksProgress.Where(info => info.Room == area);

    public sealed record TaskProgressInfo(CharType CharType, int AreaNo, int TaskNo, float TaskPercentage)
    {
        public AreaId Room => new(CharType, AreaNo);
    }
}
