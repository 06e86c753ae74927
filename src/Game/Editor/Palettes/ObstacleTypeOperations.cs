/*
 * Lets the designer choose an obstacle in two stages. The upper grids have one cell for each
 * family, split by the layer it lies on; pressing a cell takes the family's sample tool in hand.
 * Family is derived from that tool, and when it changes, the lower part is made again with the
 * members of the new family. The card at the end describes the tool and what opens it.
 */
using Dornapel.Game.Board;
using Dornapel.Game.UI;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.Editor;

/// <summary>The palette of obstacles: all families, and the layers or sides of the chosen one.</summary>
public sealed class ObstacleTypeOperations : Palette
{
    private const float CellSize = 64;
    private const float SmallCellSize = 53;

    private ObstacleItemType Family => EditorSameTypeValidator.FamilyOf(Tool.ObstacleItemType);

    public ObstacleTypeOperations(LevelEditorManager editor) : base(editor, EditorSection.Obstacles)
    {
        var families = EditorSameTypeValidator.Families.Select(family => family.Key).ToList();
        var belowAndBetween = families.FindAll(family => family.GetLayer() is CandyLayer.Floor or CandyLayer.Wall);
        var onTheSquare = families.Except(belowAndBetween);
        Spacing = 6;
        Put(
            Bench.Caption(Text("OnTheSquare")), Bench.Grid(onTheSquare.Select(family => FamilyCell(family, CellSize))),
            Bench.Caption(Text("BelowAndBetween")), Bench.Grid(belowAndBetween.Select(family => FamilyCell(family, SmallCellSize))),
            Bench.Rule(),
            Bench.Live(() => Family, () => [Bench.Heading("Layers", Names.FamilyOf(Family)), Bench.Grid(Members())]),
            ToolCard(() => Tool.FollowsEdge ? Text("NearestSide") : $"{Tool.ObstacleItemType}",
                () => ObstacleKinds.Exists(Tool.ObstacleItemType) ? OpenedBy(ObstacleKinds.Get(Tool.ObstacleItemType).Accepts) : null));
    }

    /// <summary>
    /// Returns the tool that stands for a family. Its obstacle usually has two layers, because the last layer is often only a remnant.
    /// </summary>
    private static Match3ToolData SampleOf(ObstacleItemType family)
    {
        // A family without a two-layer kind that can be cleared is shown by the type that names
        // the family.
        var twoLayers = ObstacleKinds.Everything
            .FirstOrDefault(kind => kind.Family == family && kind.Durability == 2 && !kind.StaysForGood);
        var shown = twoLayers?.Type ?? family;
        return Match3ToolData.NewObstacleType(shown) with { FollowsEdge = EditorSameTypeValidator.IsRope(family) };
    }

    /// <summary>
    /// The cell is lit for any member of the family in hand, so choosing another layer below does
    /// not put it out.
    /// </summary>
    private Node FamilyCell(ObstacleItemType family, float size) =>
        Match3ToolButton(SampleOf(family), size, () => Family == family, Names.FamilyOf(family));

    /// <summary>
    /// Ropes get an extra first cell, whose tool follows the nearest edge; the cells after it each
    /// stand for one fixed type.
    /// </summary>
    private IEnumerable<Node> Members()
    {
        if (EditorSameTypeValidator.IsRope(Family)) yield return Match3ToolButton(SampleOf(Family), CellSize, name: Text("NearestSide"));
        foreach (var type in EditorSameTypeValidator.Families[Family])
            yield return Match3ToolButton(
                Match3ToolData.NewObstacleType(type), CellSize, cornerText: ObstacleKinds.Exists(type) ? KindNames.VariantOf(type) : "");
    }
}
