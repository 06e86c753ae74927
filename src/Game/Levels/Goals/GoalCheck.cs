using Dornapel.Game.Board;
using Dornapel.Game.Levels.Data;

namespace Dornapel.Game.Levels;

/// <summary>Finds what keeps a level from being won although it gives all that its goals ask for.</summary>
public static class GoalCheck
{
    /// <summary>The panel over the board has room for so many.</summary>
    public const int MostGoals = 6;

    public static IEnumerable<string> FindFaults(CandyLevelData level)
    {
        if (level.targetItems.Count > MostGoals)
            yield return $"goals: there are {level.targetItems.Count}, and the player sees {MostGoals}. Ask for fewer things.";
        foreach (var square in level.squaresItem.Where(square => square is { exitPoint: true, obstaclesItemData: [] }))
        {
            if (square.dropItemData is { } drop && DropKinds.Exists(drop.dropType) && DropKinds.Get(drop.dropType).LeavesAtExit)
                yield return $"[{square.x},{square.y}]: a {drop.dropType} that lies on an exit from the start does not leave. Lay it higher.";
        }
    }
}
