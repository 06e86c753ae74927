using Dornapel.Game.Board;
using Dornapel.Game.Engine;

namespace Dornapel.Tests.PowerUps;

/// <summary>Goals that are never met, and count what they receive.</summary>
internal sealed class OpenGoals(params Match3TargetItemEnum[] types) : IGoals
{
    public Dictionary<Match3TargetItemEnum, int> Counts { get; } = [];

    public bool AreTargetsCompleteWithIntCommitPairs => false;

    public bool CanAdd(Match3TargetItemEnum type) => types.Contains(type);

    public bool IsTarget(Match3TargetItemEnum type) => types.Contains(type);

    public void AddToTargetItem(Match3TargetItemEnum type, int count) => Counts[type] = Counts.GetValueOrDefault(type) + count;

    // Raises what a goal asks for, which makes no difference here.
    public void AddToGoalItem(Match3TargetItemEnum type, int count) { }

    public bool CreateTween(MyBoardItemSquarePosition from, Match3TargetItemEnum type, double delay, DropItemType look)
    {
        if (CanAdd(type)) AddToTargetItem(type, 1);
        return CanAdd(type);
    }

    public void CreateCoinItemTween(MyBoardItemSquarePosition from, CoinGiverTypeEnum giver) { }
}
