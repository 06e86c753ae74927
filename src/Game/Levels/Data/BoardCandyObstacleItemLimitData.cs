using Dornapel.Game.Board;

namespace Dornapel.Game.Levels.Data;

/// <summary>How many obstacles of a family there may be.</summary>
public sealed partial class BoardCandyObstacleItemLimitData
{
    public ObstacleItemType obstacleItemType { get; set; }

    /// <summary>The maximum on the board at once.</summary>
    public int boardMaxLimit { get; set; }

    /// <summary>The maximum in one play. Negative if there is no limit.</summary>
    public int levelMaxLimit { get; set; }

    /// <summary>The chance in per cent that the item comes as soon as there is room for one.</summary>
    public int immediateProbabilityItem { get; set; }
}
