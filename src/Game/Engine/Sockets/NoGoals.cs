/*
 * Answers each goal query with false and ignores all counts, so the interface's default queries,
 * which build on these, come out false too.
 */
using Dornapel.Game.Board;

namespace Dornapel.Game.Engine;

/// <summary>A board without goals, to play on for ever.</summary>
internal sealed class NoGoals : IGoals
{
    /// <summary>
    /// Must stay false: Match3UserControls refuses swaps and taps once this is true.
    /// </summary>
    public bool AreTargetsCompleteWithIntCommitPairs => false;

    public bool CanAdd(Match3TargetItemEnum type) => false;

    public bool IsTarget(Match3TargetItemEnum type) => false;

    public void AddToTargetItem(Match3TargetItemEnum type, int count) { }

    public void AddToGoalItem(Match3TargetItemEnum type, int count) { }

    public bool CreateTween(MyBoardItemSquarePosition from, Match3TargetItemEnum type, double delay, DropItemType look) => false;

    public void CreateCoinItemTween(MyBoardItemSquarePosition from, CoinGiverTypeEnum giver) { }
}
