using Dornapel.Game.UI;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.DevTools;

/// <summary>The buttons that choose what the next tap does to a square: one for each row of <see cref="SquareAction.All"/>.</summary>
internal sealed class EditorMatch3DebugTool(Bench bench, Match3CandyDebugManager debug)
{
    /// <summary>The number of actions for which the lower sheet has room.</summary>
    private const int ActionsOnSheet = 30;

    private const int ActionsInRow = 10;

    /// <summary>The rows of the lower sheet.</summary>
    public IEnumerable<Node> Rows() =>
        [Head(), .. SquareAction.All.Take(ActionsOnSheet).Chunk(ActionsInRow).Select(row => new Row(4, row.Select(Cell)))];

    /// <summary>The buttons for which the lower sheet has no room.</summary>
    public IEnumerable<Node> RareCells() => SquareAction.All.Skip(ActionsOnSheet).Select(Cell);

    private Row Head()
    {
        var fold = bench.Tool("Down", "Fold", () => debug.IsFolded = !debug.IsFolded);
        var arrow = fold.Inside.Children[0];
        bench.Follow(arrow, _ => arrow.Turn = debug.IsFolded ? 180 : 0);
        var chosen = bench.Say(() => $"{debug.Match3DebugActionMod}", BenchPieces.FontSize, BenchInk.Gold);
        return bench.Line(bench.Say("Next tap", 16, BenchInk.Quiet), Bench.Filling(chosen), fold);
    }

    private BenchButton Cell(SquareAction action)
    {
        var holder = bench.Picture(action.Picture, 36, action.Turn);
        var picture = holder.Children[0];
        // A rope is shown at the side of the square where it will lie.
        picture.Place = action.Side * 15;
        return bench.Cell(holder, $"{action.Mod}", new(48.8f, 47), () => debug.Match3DebugActionMod = action.Mod,
            () => debug.Match3DebugActionMod == action.Mod);
    }
}
