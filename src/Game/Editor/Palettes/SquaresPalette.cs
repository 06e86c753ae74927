/*
 * Offers the tools that shape the board, buttons to take a shape or expand the board, and the
 * choice of background.
 */
using Dornapel.Game.Board;
using Dornapel.Game.UI;

namespace Dornapel.Game.Editor;

/// <summary>The shape of the board.</summary>
public sealed class SquaresPalette : Palette
{
    /// <summary>
    /// The shape comes from a dialog, while expanding edits the board at once. The background is a
    /// number from 0 to 99, written to the level with each step.
    /// </summary>
    public SquaresPalette(LevelEditorManager editor) : base(editor, EditorSection.Squares) => Put(
        Bench.Grid(
            NamedCell(Match3ToolData.OfSquare(DropItemType.RandomDropColor)), NamedCell(Match3ToolData.OfSquare(DropItemType.None)),
            NamedCell(Match3ToolData.Hole)),
        Bench.Filling(Bench.Button(Text("TakeAShape"), "Shape", () => editor.App.Ui.Open(new LibraryDialog(editor)))),
        Bench.Filling(Bench.Button(Text("Expand"), "Resize", () => editor.Edit(board => board.ExpandLevelData()))),
        Bench.Rule(),
        Bench.Setting(Text("Background"),
            Bench.Stepper(Text("Background"), () => Level.bgId, id => Change(level => level.bgId = id), 0, 99)),
        Bench.Note(Text("SquaresNote")));
}
