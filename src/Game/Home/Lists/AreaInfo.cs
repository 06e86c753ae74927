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
        AreaLevelDatas = [.. room.AreaTasks.Select(task => new AreaLevelData(
            task.LocalNo, task.TaskName, room.SpotOf(task).NewPictures(task) is [var first, ..] ? first : null, task.StarCost,
            room.AreaTasks.Any(later => later.Requirements.Contains(task.LocalNo) || (later.ShowOnce && later.LocalNo > task.LocalNo))))];
        if (areas.Save.GetAreaData(room.Id) is not { } record) return;
        foreach (var task in record.CompletedTasks.Concat(record.ActivatedTask)) SetUnlockForLevel(task);
    }

    public int GetTotalUnlockedLevels() => AreaLevelDatas.Count(level => level.IsUnlocked);

    public void SetUnlockForLevel(int levelID) => AreaLevelDatas.FirstOrDefault(level => level.LevelNumber == levelID)?.IsUnlocked = true;
}
