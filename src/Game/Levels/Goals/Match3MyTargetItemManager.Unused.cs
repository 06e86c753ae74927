using Dornapel.Game.Board;

namespace Dornapel.Game.Levels;

// Members that nothing calls. The rest of each class is in its own file.

public sealed partial class Match3MyTargetItemManager
{
    /// <summary>Whether a drop of this type counts for a goal.</summary>
    public bool IsTargetItem(DropItemType type) => DropKinds.Exists(type) && IsTarget(DropKinds.Get(type).Goal);

    /// <summary>Whether an obstacle of this type counts for a goal, now or with its last layer.</summary>
    public bool IsAvailableInTarget(ObstacleItemType type) => IsTarget(type.GetTargetTypeForObstacle());
}
