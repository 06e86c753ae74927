/*
 * Offers a cell for each kind of block, in groups for boxes, lines and hidden pieces, and a button
 * that turns the block in hand. Cells and button alike put a new tool in hand, and the card below
 * then describes its block. All supplies the blocks, while the hidden pieces are made in the
 * constructor.
 */
using Dornapel.Game.Board;
using Dornapel.Game.Levels.Data;
using Dornapel.Game.UI;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.Editor;

/// <summary>The palette of blocks, which cover several squares, and of hidden pieces.</summary>
public sealed class SquareGroupBlocksOperations : Palette
{
    /// <summary>A block of every kind that a level may contain.</summary>
    public static readonly IReadOnlyList<PlacedBlock> All =
    [
        .. Enum.GetValues<SquareGroupBlockType>().Except([SquareGroupBlockType.None, SquareGroupBlockType.PowerFullRocketBlock])
            .Select(PlacedBlock.New),
    ];

    private const float CellSize = 82;

    /// <summary>
    /// The tool of this section must hold a block; the cells and the turn button here keep to that.
    /// </summary>
    private PlacedBlock BlockInHand => Tool.Block!;

    /// <summary>
    /// Hidden pieces share the block type None and differ in Piece. The sort is stable, so the
    /// pieces keep the order of their values within the horizontal and the other group.
    /// </summary>
    public SquareGroupBlocksOperations(LevelEditorManager editor) : base(editor, EditorSection.Blocks)
    {
        var turnButton = Bench.Cell(Bench.Icon("Turn", 44), Text("TurnInHand"), new(CellSize),
            () => SelectCurrentSetDropType(Match3ToolData.NewSquareGroupBlock(BlockInHand.Turned())));
        turnButton.Look = "Button";

        // Horizontal pieces have odd numbers, and come first.
        var pieces = Enum.GetValues<ChocoKulfiEnum>().Where(piece => piece != ChocoKulfiEnum.None)
            .OrderByDescending(piece => (int)piece % 2)
            .Select(piece => new PlacedBlock(SquareGroupBlockType.None) { Piece = piece });

        Spacing = 6;
        Put(
            Bench.Caption(Text("BoxesAndMachines")), Bench.Grid(All.Where(block => !block.IsLine).Select(BlockCell)),
            Bench.Caption(Text("Lines")), Bench.Grid(
                [
                    .. All.Where(block => block.IsLine).Select(BlockCell),
                    Bench.Follow(turnButton, _ => turnButton.IsEnabled = BlockInHand.CanTurn),
                ]),
            Bench.Caption(Text("HiddenInTheIce")), Bench.Grid(pieces.Select(BlockCell)),
            new Spacer(0, 4),
            ToolCard(() => Text("SquaresOfSize", ("size", KindNames.SizeOf(BlockInHand))),
                () => BlockInHand.IsHidden ? null : OpenedBy(SquareGroupBlockKinds.Get(BlockInHand.Type).Accepts)));
    }

    /// <summary>
    /// Type and piece decide whether the cell is chosen, not the whole tool, so it stays lit after
    /// the block in hand has been turned.
    /// </summary>
    private Node BlockCell(PlacedBlock block)
    {
        var cell = Match3ToolButton(
            Match3ToolData.NewSquareGroupBlock(block), CellSize,
            isChosen: () => (BlockInHand.Type, BlockInHand.Piece) == (block.Type, block.Piece),
            cornerText: block.IsHidden ? KindNames.SizeOf(block) : "");
        if (block.IsHidden) cell.Width = 111;
        return cell;
    }
}
