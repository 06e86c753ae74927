using Dornapel.Game.Board;

namespace Dornapel.Game.Editor;

/// <summary>
/// The families of obstacles, from the game's table. A square holds at most one obstacle of each family, but a rope can be on every side.
/// </summary>
public static class EditorSameTypeValidator
{
    /// <summary>The first type of the family. All sides of a rope are one family here, and so are all directions of a belt.</summary>
    public static ObstacleItemType FamilyOf(ObstacleItemType type) =>
        ObstacleKinds.Exists(type) ? ObstacleKinds.Get(type).Family : type.GetBaseItemObstacleType();

    /// <summary>All obstacles that the game can put on a board, by family.</summary>
    public static readonly ILookup<ObstacleItemType, ObstacleItemType> Families = ObstacleKinds.Everything.Select(kind => kind.Type)
        .Where(type => type != ObstacleItemType.ItemBlockPlaceholderEnum)
        .Concat(Enum.GetValues<ObstacleItemType>().Where(IsOnEdgeOrGround)).ToLookup(FamilyOf);

    public static bool IsRope(ObstacleItemType type) => type.CheckIsRope() || type.CheckIsBreakableRope();

    /// <summary>The types that can't share a square with this one.</summary>
    public static IEnumerable<ObstacleItemType> GetTypeGroup(ObstacleItemType type) => IsRope(type) ? [type] : Families[FamilyOf(type)];

    public static bool IsAllowed(IEnumerable<ObstacleItemType> obstacles, ObstacleItemType type) =>
        !obstacles.Intersect(GetTypeGroup(type)).Any();

    private static bool IsOnEdgeOrGround(ObstacleItemType type) =>
        type == ObstacleItemType.BackCarpet || type.CheckIsTransporterObstacle() || IsRope(type);
}
