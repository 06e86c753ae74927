using Dornapel.Game.Board;
using Dornapel.Game.Levels;
using Dornapel.Game.Levels.Data;
using Square = Dornapel.Game.Board.MyBoardItemSquarePosition;

namespace Dornapel.Game.Editor;

/// <summary>Finds the squares where sweets that must leave the board would get stuck.</summary>
public static class ExitPointFinderSystem
{
    /// <summary>The goals that need an exit.</summary>
    private static IEnumerable<Match3TargetItemEnum> ExitPointsRequiringTargets => Enum.GetValues<Match3TargetItemEnum>()
        .Where(goal => DropKinds.Everything.Any(kind => kind.LeavesAtExit && Match3MyTargetItemManager.Takes(goal, kind.Goal)));

    /// <summary>The bottom squares that lack an exit. Empty if no goal needs an exit, and for levels with several areas.</summary>
    public static List<Square> CheckForExitPointMissing(CandyLevelData level) =>
        level.multiBoardBase.Count == 0 && level.targetItems.Exists(goal => ExitPointsRequiringTargets.Contains(goal.type))
            ? FindBottomsWithoutExit(level) : [];

    /// <summary>The lowest square of each column, if it is neither an exit nor an end of a portal.</summary>
    public static List<Square> FindBottomsWithoutExit(CandyLevelData level)
    {
        // The editor keeps the squares in order, from the bottom row up.
        var lowestSquares = level.BaseSquares.DistinctBy(square => square.x);
        return
        [
            .. lowestSquares.Where(square => !square.exitPoint).Select(square => square.Pos)
                .Where(at => !level.candyPortalData.Exists(portal => portal.Entry == at || portal.Exit == at)).OrderBy(at => at.SquareCol),
        ];
    }
}
