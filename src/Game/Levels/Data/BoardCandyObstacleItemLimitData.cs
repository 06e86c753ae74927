using Dornapel.Game.Board;

namespace Dornapel.Game.Levels.Data;

/// <summary>How many obstacles of a family there may be.</summary>
public sealed partial class BoardCandyObstacleItemLimitData
{
    public ObstacleItemType obstacleItemType { get; set; }
    public int boardMaxLimit { get; set; }

    /// <summary>Below 0: as many as come.</summary>
    public int levelMaxLimit { get; set; }

    public int immediateProbabilityItem { get; set; }
}
