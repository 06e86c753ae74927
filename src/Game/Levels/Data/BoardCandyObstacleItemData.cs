using Dornapel.Game.Board;

namespace Dornapel.Game.Levels.Data;

/// <summary>An obstacle on a square.</summary>
public sealed class BoardCandyObstacleItemData
{
    public ObstacleItemType obstacleType { get; set; }
}
