namespace Dornapel.Game.Levels.Data;

/// <summary>How many of what spawners may make.</summary>
public sealed class Match3BoardItemsLimitData
{
    public List<DropCandyItemLimitData> dropItemLimitsData { get; set; } = [];
    public List<BoardCandyObstacleItemLimitData> obstacleItemLimitsData { get; set; } = [];
}
