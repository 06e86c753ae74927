using Dornapel.Game.Board;

namespace Dornapel.Game.Levels.Data;

/// <summary>The limits for a family of obstacles.</summary>
public sealed partial class BoardCandyObstacleItemLimitData
{
    /// <summary>One obstacle of the family, which stands for all of them.</summary>
    public ObstacleItemType obstacleItemType { get; set; }

    /// <summary>The maximum on the board at once.</summary>
    public int boardMaxLimit { get; set; }

    /// <summary>The maximum in one play. Negative if there is no limit.</summary>
    public int levelMaxLimit { get; set; }

    /// <summary>The chance in percent that such an obstacle comes as soon as there is room.</summary>
    public int immediateProbabilityItem { get; set; }
}
