using Dornapel.Game.Board;

namespace Dornapel.Game.Levels;

// Given names that nothing calls. What the game does stands in each class's own file.

public sealed partial class Match3MyTargetItemManager
{
    /// <summary>Whether such a drop counts for a goal.</summary>
    public bool IsTargetItem(DropItemType type) => DropKinds.Exists(type) && IsTarget(DropKinds.Get(type).Goal);

    /// <summary>Whether such an obstacle counts for a goal, now or with its last layer.</summary>
    public bool IsAvailableInTarget(ObstacleItemType type) => IsTarget(type.GetTargetTypeForObstacle());
}
