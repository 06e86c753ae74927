using Dornapel.Game.Foundation;

namespace Dornapel.Game.Home;

/// <summary>A summary of a room: its name, its tasks and which of them are unlocked, and its reward.</summary>
public sealed partial class AreaInfo
{
    public string AreaName { get; }

    /// <summary>The room's tasks. Some names here call them levels.</summary>
    public IReadOnlyList<AreaLevelData> AreaLevelDatas { get; }

    public RewardList RewardData { get; }

    public AreaInfo(InitializerManager areas, AreaContent room)
    {
        AreaName = room.Layout.Name;
        RewardData = areas.Episodes.RewardsOf(room.Id);
        AreaLevelDatas = [.. room.AreaTasks.Select(EntryOf)];
        if (areas.Save.GetAreaData(room.Id) is not { } record) return;
        foreach (var task in record.CompletedTasks.Concat(record.ActivatedTask)) SetUnlockForLevel(task);

        AreaLevelData EntryOf(TaskData task)
        {
            var picture = room.SpotOf(task).NewPictures(task).FirstOrDefault();
            // A task with ShowOnce waits for all earlier ones.
            var isAwaited = room.AreaTasks.Any(other =>
                other.Requirements.Contains(task.LocalNo) || (other.ShowOnce && other.LocalNo > task.LocalNo));
            return new(task.LocalNo, task.TaskName, picture, task.StarCost, isAwaited);
        }
    }

    public int GetTotalUnlockedLevels() => AreaLevelDatas.Count(task => task.IsUnlocked);

    public void SetUnlockForLevel(int levelID) => AreaLevelDatas.FirstOrDefault(task => task.LevelNumber == levelID)?.IsUnlocked = true;
}
