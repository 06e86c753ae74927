/*
 * Offers the exit tool with its count on the board and, below it, a button for each bottom square
 * that lacks an exit; pressing one sets the exit flag there.
 */
using Dornapel.Game.UI;
using Dornapel.Platform.Interface;
using Square = Dornapel.Game.Board.MyBoardItemSquarePosition;

namespace Dornapel.Game.Editor;

/// <summary>The palette for exits, with the columns that have none.</summary>
public sealed class ExitPointOperations : Palette
{
    public ExitPointOperations(LevelEditorManager editor) : base(editor, EditorSection.Exits) => Put(
        Bench.Line(NamedCell(Tool), new Spacer(4, 0), Bench.Say(() => Text("OnBoard", Tool.CountOn(Level)))),
        Bench.Rule(),
        // Made again whenever the squares without an exit change.
        Bench.Live(() => string.Join(' ', BottomsWithoutExit), () => BottomsWithoutExit.Count == 0 ? [] :
        [
            Bench.Line(Bench.Icon("Warning", 28), Bench.Say(Text("WithoutExit"), Bench.Small, BenchInk.Gold)),
            Bench.Grid(BottomsWithoutExit.Select(at => Bench.Button(KindNames.Of(at), icon: null,
                () => editor.Edit(board => board.SetFlag(at, SquareFlag.Exit, true))))),
        ]),
        Bench.Note(Text("ExitsNote")));

    /// <summary>
    /// Searched afresh on every read, so the key of the live part changes as soon as the squares
    /// do. An empty result gives no warning.
    /// </summary>
    private List<Square> BottomsWithoutExit => ExitPointFinderSystem.FindBottomsWithoutExit(Level);
}
