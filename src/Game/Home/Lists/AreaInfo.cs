using Dornapel.Game.Foundation;

namespace Dornapel.Game.Home;

/// <summary>A summary of a room: its name, its tasks and which of them are unlocked, and its reward.</summary>
public sealed partial class AreaInfo
{
    public string AreaName { get; }

    public IReadOnlyList<AreaLevelData> AreaLevelDatas { get; }

    public RewardList RewardData { get; }

    public AreaInfo(InitializerManager areas, AreaContent room)
    {
        AreaName = room.Layout.Name;
        RewardData = areas.Episodes.RewardsOf(room.Id);
        AreaLevelDatas = [.. room.AreaTasks.Select(LevelOf)];
        if (areas.Save.GetAreaData(room.Id) is not { } record) return;
        foreach (var task in record.CompletedTasks.Concat(record.ActivatedTask)) SetUnlockForLevel(task);

        AreaLevelData LevelOf(TaskData task)
        {
            var picture = room.SpotOf(task).NewPictures(task).FirstOrDefault();
            var isAwaited = room.AreaTasks.Any(other =>
                other.Requirements.Contains(task.LocalNo) || (other.ShowOnce && other.LocalNo > task.LocalNo));
            return new(task.LocalNo, task.TaskName, picture, task.StarCost, isAwaited);
        }
    }

    public int GetTotalUnlockedLevels() => AreaLevelDatas.Count(level => level.IsUnlocked);

    public void SetUnlockForLevel(int levelID) => AreaLevelDatas.FirstOrDefault(level => level.LevelNumber == levelID)?.IsUnlocked = true;
}
