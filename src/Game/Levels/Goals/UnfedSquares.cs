using Dornapel.Game.Board;
using Dornapel.Game.Levels.Data;
using static Dornapel.Game.Board.MyBoardItemSquarePosition;
using Square = Dornapel.Game.Board.MyBoardItemSquarePosition;

namespace Dornapel.Game.Levels;

/// <summary>
/// Finds squares that no spawner, portal, slide or belt reaches. Once they are cleared, they stay empty. Squares that only carry a box or a
/// block are meant to be like that, and are left out.
/// </summary>
public static class UnfedSquares
{
    /// <summary>
    /// Returns the squares by column, and from the top of each column. A portal that still lacks its entrance counts as if it had one.
    /// </summary>
    public static List<Square> Find(CandyLevelData level)
    {
        var board = new ClearedBoard(level);
        var fed = FindFed(level, board);
        var blockSquares = BlockSquares.All(level).SelectMany(block => block.Squares).ToHashSet();
        return
        [
            .. board.Squares.Where(square => !LevelSheetReader.HasClosedObstacle(square.Value)).Select(square => square.Key)
                .Where(at => !fed.Contains(at) && !blockSquares.Contains(at))
                .OrderBy(at => at.SquareCol).ThenByDescending(at => at.SquareRow),
        ];
    }

    /// <summary>The squares that something can fall into.</summary>
    internal static HashSet<Square> FindFed(CandyLevelData level, ClearedBoard board)
    {
        var exitsByEntrance = level.candyPortalData.ToLookup(
            portal => new Square(portal.inX, portal.inY), portal => new Square(portal.outX, portal.outY));
        var allExits = exitsByEntrance.SelectMany(exits => exits).ToHashSet();
        var beltSquares = board.FindBelts();

        var exitsWithoutEntrance = exitsByEntrance.Where(exits => exits.Key.SquareCol < 0).SelectMany(exits => exits);
        var reached = new Stack<Square>(board.Squares.Keys.Where(board.CanSpawn).Concat(exitsWithoutEntrance));
        var fed = new HashSet<Square>();
        while (reached.TryPop(out var at))
        {
            if (!board.Squares.ContainsKey(at) || !fed.Add(at)) continue;
            foreach (var next in NextSquares(at)) reached.Push(next);
        }
        return fed;

        IEnumerable<Square> NextSquares(Square at)
        {
            // Nothing slides into a spawner or the exit of a portal.
            var slides = new[] { at + BottomLeft, at + BottomRight }.Where(next => !allExits.Contains(next) && !board.IsSpawner(next));
            var falls = slides.Prepend(at + Down).Where(next => !board.IsRopeBetween(at, next));
            // A belt carries things to all its squares. All belts count as one.
            return falls.Concat(exitsByEntrance[at]).Concat(beltSquares.Contains(at) ? beltSquares : []);
        }
    }
}
