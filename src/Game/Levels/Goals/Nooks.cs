using Dornapel.Game.Board;
using Dornapel.Game.Levels.Data;
using static Dornapel.Game.Board.MyBoardItemSquarePosition;
using Square = Dornapel.Game.Board.MyBoardItemSquarePosition;

namespace Dornapel.Game.Levels;

/// <summary>Squares without an exit where a cup, a penguin or a teddy comes to lie. Steering it out usually costs the try.</summary>
public static class Nooks
{
    /// <summary>The nooks that falls and swaps aside lead to, from the left.</summary>
    public static List<Square> Find(CandyLevelData level)
    {
        var board = new OpenBoard(level);
        var open = board.Squares;
        var belts = board.FindBelts();
        var seen = new HashSet<Square>();
        var nooks = new List<Square>();
        foreach (var start in open.Where(square => Brings(level, square.Value))) Follow(start.Key);
        // A belt may carry on to the square at its end.
        if (belts.Overlaps(seen) && !belts.Any(at => WaysOn(at).Any() || FourNeighbours.Select(side => at + side).Append(at).Any(IsExit)))
            nooks.AddRange(belts);
        return [.. nooks.OrderBy(at => at.SquareCol).ThenBy(at => at.SquareRow)];

        bool IsExit(Square at) => open.GetValueOrDefault(at) is { exitPoint: true };

        void Follow(Square at)
        {
            if (!open.ContainsKey(at) || !seen.Add(at)) return;
            var ways = WaysOn(at).ToList();
            if (IsExit(at))
            {
                // Who falls further does not rest here.
                if (ways.Contains(at + Down)) Follow(at + Down);
                return;
            }
            var isOnBelt = belts.Contains(at);
            // An earlier area closes behind the player, and a later one is full until this one is left.
            if ((ways.Count == 0 && !isOnBelt) || ways.Exists(next => board.AreaOf(next) != board.AreaOf(at))) nooks.Add(at);
            foreach (var next in ways.Concat(isOnBelt ? belts : []).Append(at + Left).Append(at + Right)) Follow(next);
        }

        IEnumerable<Square> WaysOn(Square at)
        {
            if (open.ContainsKey(at + Down) && !board.IsRopeBetween(at, at + Down)) return [at + Down];
            return level.candyPortalData.Where(portal => new Square(portal.inX, portal.inY) == at)
                .Select(portal => new Square(portal.outX, portal.outY))
                .Concat(new[] { at + BottomLeft, at + BottomRight }.Where(IsFedBySlides));
        }

        bool IsFedBySlides(Square at) => open.GetValueOrDefault(at) is { spawn: false } && !open.ContainsKey(at + Up)
            && !level.candyPortalData.Exists(portal => new Square(portal.outX, portal.outY) == at);
    }

    private static bool Brings(CandyLevelData level, MyBoardItemSquareData square)
    {
        return (square.dropItemData is { } drop && IsAwaited(drop.dropType))
            || (square.spawn && (square.spawnPattern?.patternItems.Exists(item => IsAwaited(item.dropItemType)) == true
                || level.numberOfDrop.dropItemTypes.Exists(IsAwaited)));

        bool IsAwaited(DropItemType type) => DropKinds.Exists(type) && DropKinds.Get(type) is { LeavesAtExit: true } kind
            && level.targetItems.Exists(goal => Match3MyTargetItemManager.Takes(goal.type, kind.Goal));
    }
}
