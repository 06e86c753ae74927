/*
 * Makes picture paths from a folder and the name of an enum member, or a flag's Mark, so renaming
 * one of these changes the file that is asked for. Kinds that share a picture or borrow another
 * are matched before that general rule.
 */
using Dornapel.Game.Board;

namespace Dornapel.Game.Editor;

/// <summary>Finds the editor's pictures for sweets, obstacles and the switches of a square.</summary>
public static class EditorSpritesCollections
{
    private const string DefaultSprite = "editor/MarkHole";

    public static string GetSprite(DropItemType type) => type switch
    {
        DropItemType.None => "board/Tile",
        DropItemType.RandomDropColor => "editor/MarkAnySweet",
        // LevelPictures turns this picture.
        DropItemType.RocketVertical => "drops/RocketHorizontal",
        _ => $"drops/{type}",
    };

    public static string GetSprite(ObstacleItemType type) => type switch
    {
        _ when type.CheckIsRope() => "obstacles/Rope",
        _ when type.CheckIsBreakableRope() => "obstacles/BreakableRope",
        _ when type.CheckIsTransporterObstacle() => "obstacles/TransporterSide",
        _ => CanBeOnBoard(type) ? $"obstacles/{type}" : DefaultSprite,
    };

    public static string GetSprite(SquareFlag flag) => $"editor/Mark{flag.Mark}";

    /// <summary>
    /// A type passes if its family's list contains it; GetSprite gives the others the hole mark.
    /// </summary>
    private static bool CanBeOnBoard(ObstacleItemType type) =>
        EditorSameTypeValidator.Families[EditorSameTypeValidator.FamilyOf(type)].Contains(type);
}
