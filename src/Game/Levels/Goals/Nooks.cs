using Dornapel.Game.Board;
using Dornapel.Game.Levels.Data;
using static Dornapel.Game.Board.MyBoardItemSquarePosition;
using Square = Dornapel.Game.Board.MyBoardItemSquarePosition;

namespace Dornapel.Game.Levels;

/// <summary>
/// Squares without an exit where a cup, a penguin or a teddy gets stuck. Steering it out takes so many moves that the player usually loses.
/// </summary>
public static class Nooks
{
    /// <summary>The nooks that items can reach by falling or by being swapped sideways, sorted from the left.</summary>
    public static List<Square> Find(CandyLevelData level)
    {
        var board = new ClearedBoard(level);
        var open = board.Squares;
        var beltSquares = board.FindBelts();
        var seen = new HashSet<Square>();
        var nooks = new List<Square>();
        foreach (var start in open.Where(square => CanBringGuest(level, square.Value))) Follow(start.Key);

        // Things leave a belt if they can fall off it, or if an exit lies on it or beside it.
        var hasWayOut = beltSquares.Any(at => NextSquares(at).Any() || IsExit(at) || FourNeighbours.Any(side => IsExit(at + side)));
        if (beltSquares.Overlaps(seen) && !hasWayOut) nooks.AddRange(beltSquares);

        return [.. nooks.OrderBy(at => at.SquareCol).ThenBy(at => at.SquareRow)];

        bool IsExit(Square at) => open.GetValueOrDefault(at) is { exitPoint: true };

        void Follow(Square at)
        {
            if (!open.ContainsKey(at) || !seen.Add(at)) return;
            var nextSquares = NextSquares(at).ToList();
            if (IsExit(at))
            {
                // Items fall past an exit if the square below is open.
                if (nextSquares.Contains(at + Down)) Follow(at + Down);
                return;
            }
            var isOnBelt = beltSquares.Contains(at);
            var isDeadEnd = nextSquares.Count == 0 && !isOnBelt;
            // No guest leaves through another area: earlier areas are closed, and later ones are still full.
            if (isDeadEnd || nextSquares.Exists(next => board.AreaOf(next) != board.AreaOf(at))) nooks.Add(at);
            foreach (var next in nextSquares) Follow(next);
            if (isOnBelt)
            {
                foreach (var next in beltSquares) Follow(next);
            }
            Follow(at + Left);
            Follow(at + Right);
        }

        IEnumerable<Square> NextSquares(Square at)
        {
            if (open.ContainsKey(at + Down) && !board.IsRopeBetween(at, at + Down)) return [at + Down];
            return level.candyPortalData.Where(portal => new Square(portal.inX, portal.inY) == at)
                .Select(portal => new Square(portal.outX, portal.outY))
                .Concat(new[] { at + BottomLeft, at + BottomRight }.Where(IsFedBySlides));
        }

        bool IsFedBySlides(Square at) => open.GetValueOrDefault(at) is { spawn: false } && !open.ContainsKey(at + Up)
            && !level.candyPortalData.Exists(portal => new Square(portal.outX, portal.outY) == at);
    }

    private static bool CanBringGuest(CandyLevelData level, MyBoardItemSquareData square)
    {
        if (square.dropItemData is { } drop && IsWanted(drop.dropType)) return true;
        if (!square.spawn) return false;
        var patternItems = square.spawnPattern?.patternItems ?? [];
        return patternItems.Exists(item => IsWanted(item.dropItemType)) || level.numberOfDrop.dropItemTypes.Exists(IsWanted);

        bool IsWanted(DropItemType type) => DropKinds.Exists(type) && DropKinds.Get(type) is { LeavesAtExit: true } kind
            && level.targetItems.Exists(goal => Match3MyTargetItemManager.Takes(goal.type, kind.Goal));
    }
}
