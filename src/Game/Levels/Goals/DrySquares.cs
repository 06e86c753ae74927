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
        var portals = level.candyPortalData.ToLookup(
            portal => new Square(portal.inX, portal.inY), portal => new Square(portal.outX, portal.outY));
        var exits = portals.SelectMany(exit => exit).ToHashSet();
        var belts = FindBelts(level);
        var fed = new HashSet<Square>();
        var reached = new Stack<Square>(board.Squares.Keys.Where(board.IsFed)
            .Concat(portals.Where(ends => ends.Key.SquareCol < 0).SelectMany(exit => exit)));
        while (reached.TryPop(out var at))
        {
            if (!board.Squares.ContainsKey(at) || !fed.Add(at)) continue;
            foreach (var next in WaysOn(at)) reached.Push(next);
        }
        var carried = BlockSquares.All(level).SelectMany(block => block.Squares).ToHashSet();
        return
        [
            .. board.Squares.Where(square => !LevelSheetReader.IsCovered(square.Value)).Select(square => square.Key)
                .Where(at => !fed.Contains(at) && !carried.Contains(at))
                .OrderBy(at => at.SquareCol).ThenByDescending(at => at.SquareRow),
        ];

        IEnumerable<Square> WaysOn(Square at)
        {
            var falls = new[] { at + Down, at + BottomLeft, at + BottomRight }
                .Where(next => !board.IsRopeBetween(at, next) && (next == at + Down || !(exits.Contains(next) || board.IsSpawner(next))));
            return falls.Concat(portals[at]).Concat(belts.Contains(at) ? belts : []);
        }
    }

    // What lies on one belt may come to any of its squares, and a board seldom has two.
    private static HashSet<Square> FindBelts(CandyLevelData level) =>
    [
        .. level.squaresItem.Where(square => square.obstaclesItemData.Exists(layer => layer.obstacleType.CheckIsTransporterObstacle()))
            .Select(square => new Square(square.x, square.y)),
    ];
}
