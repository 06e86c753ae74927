using Dornapel.Game.Board;

namespace Dornapel.Game.Levels.Data;

/// <summary>One item for a spawner to make: a drop, an obstacle, or both.</summary>
public sealed class SpawnPatternItemData
{
    public DropItemType dropItemType { get; set; } = DropItemType.RandomDropColor;
    public ObstacleItemType obstacleItemType { get; set; }
}
