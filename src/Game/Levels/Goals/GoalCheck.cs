using Dornapel.Game.Board;
using Dornapel.Game.Levels.Data;
using static Dornapel.Game.Board.MyBoardItemSquarePosition;
using Square = Dornapel.Game.Board.MyBoardItemSquarePosition;

namespace Dornapel.Game.Levels;

/// <summary>Finds what keeps a level from being won although it gives all that its goals ask for.</summary>
public static class GoalCheck
{
    /// <summary>The panel over the board has room for so many.</summary>
    public const int MostGoals = 9;

    public static IEnumerable<string> FindFaults(CandyLevelData level)
    {
        if (level.targetItems.Count > MostGoals)
            yield return $"goals: there are {level.targetItems.Count}, and the player sees {MostGoals}. Ask for fewer things.";
        if (level.activeBoostersAt > 0 && level.activeBoostersAt >= level.totalMoves)
            yield return $"activeBoostersAt: after move {level.activeBoostersAt} none is left, and the boosters come for nothing. "
                + "Let them come sooner.";
        var board = new OpenBoard(level);
        var fed = DrySquares.FindFed(level, board);
        foreach (var square in level.squaresItem.Where(square => square.spawnPattern is { patternItems.Count: > 0 }))
        {
            var at = new Square(square.x, square.y);
            if (level.candyPortalData.Exists(portal => (portal.outX, portal.outY) == (square.x, square.y)))
            {
                // One that is switched off waits for the portal to go.
                if (square.spawn)
                    yield return $"[{square.x},{square.y}]: a portal ends here, and the spawner makes nothing. Move one of them.";
            }
            else if (!board.IsFed(at))
                yield return $"{at}: nothing can ever fall in here, and the spawner makes nothing. "
                    + "Lay it under a hole, without a rope between them.";
            // Nobody clears the square above while this area is played.
            else if (fed.Contains(at + Up) && board.AreaOf(at + Up) != board.AreaOf(at))
                yield return $"{at}: the area above feeds this column, and the spawner makes nothing. Lay it under a hole.";
        }
        if (FindOutside(level) is [_, ..] outside)
            yield return $"{outside[0]}: no area holds this square ({outside.Count} in all), and the player never comes there. "
                + "Widen one, or write holes.";
        if (level.multiBoardBase.Count > 1 && FindSplitBelts(level, board).FirstOrDefault() is { } split)
            yield return $"{split}: the belt runs on into another area here, and so it never moves. Lay it within one.";
        foreach (var exit in FindRings(level, board))
            yield return $"{exit}: what comes out of this portal falls into it again, round and round, and nothing new comes in. "
                + "Its entrance belongs into a column with a spawner.";
    }

    // Nothing to say while an area is still to be laid out.
    private static List<Square> FindOutside(CandyLevelData level)
    {
        var areas = level.multiBoardBase;
        var squares = level.squaresItem.FindAll(square => square.squareType == SquareEnum.Base);
        if (areas.Count < 2 || !areas.TrueForAll(area => squares.Exists(square => area.Contains(square.x, square.y)))) return [];
        return [.. squares.Where(square => !areas.Exists(area => area.Contains(square.x, square.y)))
            .Select(square => new Square(square.x, square.y))];
    }

    /// <summary>Where belts leave an area for another, on the board or through a portal.</summary>
    private static IEnumerable<Square?> FindSplitBelts(CandyLevelData level, OpenBoard board)
    {
        Square[] steps = [Up, Right, Down, Left];
        var belts = board.FindBelts();
        foreach (var at in belts)
        {
            var type = board.Squares[at].obstaclesItemData.Find(layer => layer.obstacleType.CheckIsTransporterObstacle())!.obstacleType;
            var ahead = at + steps[type - ObstacleItemType.TransporterObstacleUp];
            if (belts.Contains(ahead) && board.AreaOf(ahead) != board.AreaOf(at)) yield return at;
        }
        foreach (var ends in level.transporterObstaclePortals.GroupBy(end => end.index, end => new Square(end.x, end.y)))
            if (ends.DistinctBy(board.AreaOf).Count() > 1) yield return ends.First();
    }

    /// <summary>The exits above which there is no beginning: whoever looks up from there comes to the same exit again.</summary>
    private static IEnumerable<Square> FindRings(CandyLevelData level, OpenBoard board)
    {
        var entries = new Dictionary<Square, Square>();
        foreach (var portal in level.candyPortalData) entries.TryAdd(new(portal.outX, portal.outY), new(portal.inX, portal.inY));
        return entries.Keys.Where(exit =>
        {
            var at = entries[exit];
            for (var steps = 0; steps < board.Squares.Count && at != exit; steps++)
            {
                if (!board.Squares.ContainsKey(at) || board.IsSpawner(at) || board.IsRopeBetween(at, at + Up)) return false;
                at = entries.TryGetValue(at, out var entry) ? entry : at + Up;
            }
            return at == exit;
        });
    }
}
