using Dornapel.Game.Board;
using Dornapel.Game.Engine;
using Dornapel.Platform.Time;

namespace Dornapel.Game.PowerUps;

/// <summary>Finds where a flyer does most for the goals. Those in the air already keep others off their targets.</summary>
public sealed class PropellerTargets(Level level)
{
    /// <summary>The lock of a propeller's own burst. It does not hide the propeller's square from itself.</summary>
    internal const string LaunchLock = "ConsumePropellerExplosion";

    private readonly MyBoardManager board = level.Board;
    private readonly Dictionary<MyBoardItemSquarePosition, Holds> reservations = [];

    /// <summary>How many are on their way to a square.</summary>
    public int CountAt(MyBoardItemSquarePosition pos) => reservations.TryGetValue(pos, out var holds) ? holds.Count : 0;

    public Hold Reserve(MyBoardItemSquarePosition pos)
    {
        if (!reservations.TryGetValue(pos, out var holds)) reservations.Add(pos, holds = new(level.Clock));
        return holds.Take("Flyer");
    }

    /// <summary>The target of something that takes off from a square.</summary>
    public MyBoardItemSquarePosition GetTargetForPropeller(MyBoardItemSquarePosition start)
    {
        var best = 0;
        var candidates = new List<MyBoardItemSquarePosition>();
        foreach (var square in board)
        {
            if (!IsEligible(square, start)) continue;
            var score = GetTargetScoreForSquare(square);
            if (score < best) continue;
            if (score > best) candidates.Clear();
            best = score;
            candidates.Add(square.Pos);
        }
        return candidates.Count == 0 ? start : level.Dice.Pick(candidates);
    }

    private bool IsEligible(MyBoardItemSquareModel square, MyBoardItemSquarePosition start)
    {
        if (!square.IsBase || (square.IsLocked && !(square.Pos == start && square.Locks.Current[0].Owner == LaunchLock))) return false;
        var hits = square.PriorObstacle?.Kind.Durability ?? 0;
        return (CountAt(square.Pos) == 0 || CountAt(square.Pos) < hits) && (square.Pos != start || hits > 0);
    }

    private int GetTargetScoreForSquare(MyBoardItemSquareModel square) =>
        square.PriorObstacle is { } obstacle && level.Goals.CanAdd(obstacle.Kind.FamilyGoal) ? 300 : square.IsEmpty ? 0 : 1;
}
