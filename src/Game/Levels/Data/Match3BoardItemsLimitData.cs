namespace Dornapel.Game.Levels.Data;

/// <summary>The limits for items that spawners make.</summary>
public sealed class Match3BoardItemsLimitData
{
    public List<DropCandyItemLimitData> dropItemLimitsData { get; set; } = [];
    public List<BoardCandyObstacleItemLimitData> obstacleItemLimitsData { get; set; } = [];
}
