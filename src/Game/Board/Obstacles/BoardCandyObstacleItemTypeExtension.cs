using static Dornapel.Game.Board.ObstacleItemType;

namespace Dornapel.Game.Board;

/// <summary>Questions about any type of obstacle, also on an edge or the ground. Numbers that stand for no type are allowed.</summary>
public static partial class BoardCandyObstacleItemTypeExtension
{
    /// <summary>
    /// The first type of its group of ten numbers. The rules use <see cref="ObstacleKind.Family"/> instead, which also covers the
    /// exceptions.
    /// </summary>
    public static ObstacleItemType GetBaseItemObstacleType(this ObstacleItemType type) =>
        type == None ? None : (ObstacleItemType)((int)type / 10 * 10 + 1);

    public static bool CheckIsBreakableRope(this ObstacleItemType type) => type is >= BreakableRopeLeft and <= BreakableRopeDown;

    public static bool CheckIsRope(this ObstacleItemType type) => type is >= RopeLeft and <= RopeDown;

    public static bool CheckIsTransporterObstacle(this ObstacleItemType type) =>
        type is >= TransporterObstacleUp and <= TransporterObstacleLeft;

    public static bool CheckIsIceLayer(this ObstacleItemType type) => type is (>= IceLayer1 and <= IceLayer3) or IceLayer4;

    public static bool IsLeafAndTeddy(this ObstacleItemType type) => type is >= LeafAndTeddy1 and <= LeafAndTeddy3;

    /// <summary>The goal of the whole family.</summary>
    public static Match3TargetItemEnum GetTargetTypeForObstacle(this ObstacleItemType type) => type switch
    {
        // These two have a goal, but no row in ObstacleKinds.
        BackCarpet => Match3TargetItemEnum.BackCarpet,
        JarRedBug5 => Match3TargetItemEnum.JarRedBug,
        _ => ObstacleKinds.Exists(type) ? ObstacleKinds.Get(type).FamilyGoal : Match3TargetItemEnum.None,
    };
}
