using Dornapel.Game.Board;
using Dornapel.Game.Engine;
using Dornapel.Game.Foundation;
using Dornapel.Game.Levels;
using Dornapel.Game.PowerUps;
using static Dornapel.Game.Foundation.Match3BoosterType;
using Goal = Dornapel.Game.Board.Match3TargetItemEnum;

namespace Dornapel.Game.Play;

/// <summary>Before the last move, finds the player's boosters that are enough to finish the level.</summary>
public sealed class LastMoveHint(Level level, Match3MyTargetItemManager goals, InLevelBoosters boosters)
{
    /// <summary>Suggests boosters in place of a move. Returns false if none of them would be enough.</summary>
    public bool SearchHammerHint()
    {
        if (level.Moves.GetRemainingMoves != 1) return false;
        var open = goals.GetUnfinishedTargets();
        // 0 means that no number of gloves or hits would be enough.
        var glovesNeeded = open.TrueForAll(IsWithinGlove) ? open.Count : 0;
        var goalWork = new GoalWork(level);
        var hitsOfGoals = open.ConvertAll(goal => goalWork.IsInReach(goal) ? goalWork.GetDurabilityScore(goal) : 0);
        var hitsNeeded = hitsOfGoals.Contains(0) ? 0 : hitsOfGoals.Sum();

        IEnumerable<Match3BoosterType> enough = HasEnough(PowerGlove, glovesNeeded)
            ? [PowerGlove]
            : new[] { TapBreaker, CrossCutter, GasBurst }.Where(type => HasEnough(type, hitsNeeded));
        boosters.Hint([.. enough]);
        return boosters.Hinted.Count > 0;
    }

    /// <summary>
    /// Whether a single glove can meet the goal. A glove takes all sweets of one colour. If the sweet that it touches lies on carpet, the
    /// carpet spreads under all of them.
    /// </summary>
    private bool IsWithinGlove(Match3TargetItemBaseModel goal)
    {
        var colours = level.Board.Where(square => boosters.CanUseOn(PowerGlove, square.Pos)).GroupBy(square => square.Drop!.Kind);
        if (goal.Type == Goal.BackCarpet)
            return colours.Any(colour => colour.Any(HasCarpet) && colour.Count(square => !HasCarpet(square)) >= goal.Left);
        return goal.Type.CheckIsColorType() && colours.Any(colour => colour.Key.Goal == goal.Type && colour.Count() >= goal.Left);

        bool HasCarpet(MyBoardItemSquareModel square) => level.BackCarpet?.HasBackCarpet(square.Pos) == true;
    }

    /// <param name="needed">The number that finishes the level, or 0 if no number does.</param>
    private bool HasEnough(Match3BoosterType type, int needed) =>
        needed > 0 && boosters.IsUnlocked(type) && boosters.Count(type) >= needed;
}
