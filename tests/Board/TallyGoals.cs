using Dornapel.Game.Board;
using Dornapel.Game.Engine;

namespace Dornapel.Tests.Board;

/// <summary>Counts everything that is collected. A goal needs more of its kind until <see cref="Close"/> is called for it.</summary>
public sealed class TallyGoals(IEnumerable<Match3TargetItemEnum> wanted) : IGoals
{
    public int Coins { get; private set; }

    /// <summary>The total by which goals have grown.</summary>
    public int Grown { get; private set; }

    public bool AreTargetsCompleteWithIntCommitPairs => false;

    private readonly HashSet<Match3TargetItemEnum> targets = [.. wanted];
    private readonly HashSet<Match3TargetItemEnum> open = [.. wanted];
    private readonly Dictionary<Match3TargetItemEnum, int> counts = [];

    public int this[Match3TargetItemEnum type] => counts.GetValueOrDefault(type);

    /// <summary>Marks the goal as met.</summary>
    public void Close(Match3TargetItemEnum type) => open.Remove(type);

    public bool CanAdd(Match3TargetItemEnum type) => open.Contains(type);

    public bool IsTarget(Match3TargetItemEnum type) => targets.Contains(type);

    public void AddToTargetItem(Match3TargetItemEnum type, int count) => counts[type] = this[type] + count;

    public void AddToGoalItem(Match3TargetItemEnum type, int count) => Grown += count;

    public bool CreateTween(MyBoardItemSquarePosition from, Match3TargetItemEnum type, double delay, DropItemType look)
    {
        if (!CanAdd(type)) return false;
        AddToTargetItem(type, 1);
        return true;
    }

    public void CreateCoinItemTween(MyBoardItemSquarePosition from, CoinGiverTypeEnum giver) => Coins++;
}
