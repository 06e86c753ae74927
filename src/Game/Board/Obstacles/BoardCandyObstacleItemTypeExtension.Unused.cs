using static Dornapel.Game.Board.ObstacleItemType;

namespace Dornapel.Game.Board;

// Members that nothing calls. The rest of each class is in its own file.

public static partial class BoardCandyObstacleItemTypeExtension
{
    public static bool CheckIsJelly(this ObstacleItemType type) => type is >= PinkJelly1 and <= PinkJelly6;
    public static bool IsJarRedBug(this ObstacleItemType type) => type is >= JarRedBug1 and <= JarRedBug5;
    public static bool IsConveyorItem(this ObstacleItemType type) => type.CheckIsTransporterObstacle();
    public static bool CheckIceFreezerAt(this SquareGroupBlockType type) => type == SquareGroupBlockType.IceFreezerBlock;
}
