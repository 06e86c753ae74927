using Dornapel.Game.Board;
using Dornapel.Game.Levels.Data;
using static Dornapel.Game.Board.MyBoardItemSquarePosition;
using Square = Dornapel.Game.Board.MyBoardItemSquarePosition;

namespace Dornapel.Game.Levels;

/// <summary>Finds faults that spoil a level even if it supplies enough for its goals.</summary>
public static class GoalCheck
{
    /// <summary>The number of goals that the panel above the board has room for.</summary>
    public const int MaxGoals = 9;

    public static IEnumerable<string> FindFaults(CandyLevelData level)
    {
        if (level.targetItems.Count > MaxGoals)
            yield return $"goals: there are {level.targetItems.Count}, but the player sees only {MaxGoals}. Ask for fewer things.";
        if (level.activeBoostersAt > 0 && level.activeBoostersAt >= level.totalMoves)
            yield return $"activeBoostersAt: after move {level.activeBoostersAt} none is left, so the boosters come too late. "
                + "Write a smaller number.";

        var board = new ClearedBoard(level);
        foreach (var fault in FindIdleSpawners(level, board)) yield return fault;

        if (FindOutside(level) is [_, ..] outside)
            yield return $"{outside[0]}: no area holds this square ({outside.Count} in all), so the player never gets there. "
                + "Enlarge an area, or write holes.";

        if (level.multiBoardBase.Count > 1 && FindSplitBelts(level, board).FirstOrDefault() is { } split)
            yield return $"{split}: the belt runs on into another area here, so it never moves. Keep it within one area.";

        foreach (var exit in FindRings(level, board))
            yield return $"{exit}: whatever comes out of this portal falls into it again, and nothing new comes in. "
                + "Put its entrance into a column with a spawner.";
    }

    /// <summary>Reports the spawners that never make anything.</summary>
    private static IEnumerable<string> FindIdleSpawners(CandyLevelData level, ClearedBoard board)
    {
        var fed = UnfedSquares.FindFed(level, board);
        foreach (var square in level.squaresItem.Where(square => square.spawnPattern is { patternItems.Count: > 0 }))
        {
            var at = new Square(square.x, square.y);
            if (level.candyPortalData.Exists(portal => (portal.outX, portal.outY) == (square.x, square.y)))
            {
                // A spawner that is switched off may stay until the portal is removed.
                if (square.spawn) yield return $"{at}: a portal ends here, so the spawner makes nothing. Move one of them.";
            }
            else if (!board.CanSpawn(at))
            {
                yield return $"{at}: nothing can ever fall in here, so the spawner makes nothing. "
                    + "Place it under a hole, with no rope in between.";
            }
            else if (fed.Contains(at + Up) && board.AreaOf(at + Up) != board.AreaOf(at))
            {
                // A spawner works only while the square above is empty. The player can't clear that one, because it is in another area.
                yield return $"{at}: the area above feeds this column, so the spawner makes nothing. Place it under a hole.";
            }
        }
    }

    // Reports nothing while an area is still to be laid out.
    private static List<Square> FindOutside(CandyLevelData level)
    {
        var areas = level.multiBoardBase;
        var squares = level.squaresItem.FindAll(square => square.squareType == SquareEnum.Base);
        var hasEmptyArea = areas.Exists(area => !squares.Exists(square => area.Contains(square.x, square.y)));
        if (areas.Count < 2 || hasEmptyArea) return [];
        var outside = squares.Where(square => !areas.Exists(area => area.Contains(square.x, square.y)));
        return [.. outside.Select(square => new Square(square.x, square.y))];
    }

    /// <summary>The squares where a belt leaves its area for another, on the board or through a portal.</summary>
    private static IEnumerable<Square?> FindSplitBelts(CandyLevelData level, ClearedBoard board)
    {
        Square[] steps = [Up, Right, Down, Left]; // in the order of the belts in ObstacleItemType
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

    /// <summary>The exits of portals that feed themselves: the path up from the entrance leads back to the exit.</summary>
    private static IEnumerable<Square> FindRings(CandyLevelData level, ClearedBoard board)
    {
        // The entrance of each portal, by its exit.
        var entrances = new Dictionary<Square, Square>();
        foreach (var portal in level.candyPortalData) entrances.TryAdd(new(portal.outX, portal.outY), new(portal.inX, portal.inY));
        return entrances.Keys.Where(FeedsItself);

        bool FeedsItself(Square exit)
        {
            var at = entrances[exit];
            for (var steps = 0; steps < board.Squares.Count && at != exit; steps++)
            {
                if (!board.Squares.ContainsKey(at) || board.IsSpawner(at) || board.IsRopeBetween(at, at + Up)) return false;
                at = entrances.TryGetValue(at, out var entrance) ? entrance : at + Up;
            }
            return at == exit;
        }
    }
}
