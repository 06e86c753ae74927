/*
 * Offers the tools that shape the board square by square, and below them buttons that work on the
 * board as a whole.
 */
using Dornapel.Game.Board;
using Dornapel.Game.UI;

namespace Dornapel.Game.Editor;

/// <summary>The shape of the board.</summary>
public sealed class ShapeCreateOperations : Palette
{
    /// <summary>
    /// Expanding and cutting edit the board at once, whereas taking a shape opens a dialog. The
    /// background has a control of its own.
    /// </summary>
    public ShapeCreateOperations(LevelEditorManager editor) : base(editor, EditorSection.Squares) => Put(
        Bench.Grid(
            NamedCell(Match3ToolData.NewBase(DropItemType.RandomDropColor)), NamedCell(Match3ToolData.NewBase(DropItemType.None)),
            NamedCell(Match3ToolData.Hole)),
        Bench.Filling(Bench.Button(Text("TakeAShape"), "Shape", () => editor.App.Ui.Open(new EditorShapeChhoseOperations(editor)))),
        Bench.Filling(Bench.Button(Text("Expand"), "Resize", () => editor.Edit(board => board.ExpandLevelData()))),
        Bench.Filling(Bench.Button(Text("CutEdges"), "Resize", () => editor.Edit(board => board.CutEmptyEdges()))),
        Bench.Rule(),
        new CandyBGDropdown(editor),
        Bench.Note(Text("SquaresNote")));
}
