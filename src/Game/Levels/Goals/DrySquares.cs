using Dornapel.Game.Board;
using Dornapel.Game.Levels.Data;
using static Dornapel.Game.Board.MyBoardItemSquarePosition;
using Square = Dornapel.Game.Board.MyBoardItemSquarePosition;

namespace Dornapel.Game.Levels;

/// <summary>
/// Squares that no spawner, portal, slide or belt ever reaches: what is cleared there leaves a gap for good. An island that only
/// carries a box or a block is meant to.
/// </summary>
public static class DrySquares
{
    /// <summary>From the left, each column from its top. A portal that still lacks its entrance counts as if it had one.</summary>
    public static List<Square> Find(CandyLevelData level)
    {
        var board = new OpenBoard(level);
        var fed = FindFed(level, board);
        var carried = BlockSquares.All(level).SelectMany(block => block.Squares).ToHashSet();
        return
        [
            .. board.Squares.Where(square => !LevelSheetReader.IsCovered(square.Value)).Select(square => square.Key)
                .Where(at => !fed.Contains(at) && !carried.Contains(at))
                .OrderBy(at => at.SquareCol).ThenByDescending(at => at.SquareRow),
        ];
    }

    /// <summary>The squares that something falls into, sooner or later.</summary>
    internal static HashSet<Square> FindFed(CandyLevelData level, OpenBoard board)
    {
        var portals = level.candyPortalData.ToLookup(
            portal => new Square(portal.inX, portal.inY), portal => new Square(portal.outX, portal.outY));
        var exits = portals.SelectMany(exit => exit).ToHashSet();
        var belts = board.FindBelts();
        var fed = new HashSet<Square>();
        var reached = new Stack<Square>(board.Squares.Keys.Where(board.IsFed)
            .Concat(portals.Where(ends => ends.Key.SquareCol < 0).SelectMany(exit => exit)));
        while (reached.TryPop(out var at))
        {
            if (!board.Squares.ContainsKey(at) || !fed.Add(at)) continue;
            foreach (var next in WaysOn(at)) reached.Push(next);
        }
        return fed;

        IEnumerable<Square> WaysOn(Square at)
        {
            var falls = new[] { at + Down, at + BottomLeft, at + BottomRight }
                .Where(next => !board.IsRopeBetween(at, next) && (next == at + Down || !(exits.Contains(next) || board.IsSpawner(next))));
            return falls.Concat(portals[at]).Concat(belts.Contains(at) ? belts : []);
        }
    }
}
