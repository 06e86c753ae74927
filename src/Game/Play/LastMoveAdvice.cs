using Dornapel.Game.Board;
using Dornapel.Game.Engine;
using Dornapel.Game.Foundation;
using Dornapel.Game.Levels;
using Dornapel.Game.PowerUps;
using static Dornapel.Game.Foundation.Match3BoosterType;
using Goal = Dornapel.Game.Board.Match3TargetItemEnum;

namespace Dornapel.Game.Play;

/// <summary>Before the last move, finds the boosters in the player's stock that can do all that is left to do.</summary>
public sealed class LastMoveAdvice(Level level, Match3MyTargetItemManager goals, InLevelBoosters boosters)
{
    /// <summary>Points at boosters instead of a move. False, and nothing is shown, when none of them would be enough.</summary>
    public bool SearchHammerHint()
    {
        if (level.Moves.GetRemainingMoves != 1) return false;
        var open = goals.GetUnfinishedTargets();
        // The glove takes a whole colour, however many are missing; the others take one thing at a time.
        var colours = open.Count(goal => goal.Type.CheckIsColorType() || goal.Type is Goal.JamCups or Goal.BackCarpet);
        var works = open.ConvertAll(new GoalWork(level).GetDurabilityScore);
        var work = works.Contains(0) ? 0 : works.Sum();
        IEnumerable<Match3BoosterType> enough = Has(PowerGlove, colours)
            ? [PowerGlove]
            : new[] { TapBreaker, CrossCutter, GasBurst }.Where(type => Has(type, work));
        boosters.Hint([.. enough]);
        return boosters.Hinted.Count > 0;
    }

    private bool Has(Match3BoosterType type, int needed) =>
        needed > 0 && boosters.IsUnlocked(type) && boosters.Count(type) >= needed;
}
