using Dornapel.Platform.Chance;

namespace Dornapel.Game.Engine;

/// <summary>Counts the items of each kind, on the board and in the whole play, and knows their limits.</summary>
public sealed class ItemCounter<TKind>(Dice dice) where TKind : struct, Enum
{
    /// <summary>The limited kinds, in the level's order.</summary>
    public IEnumerable<TKind> Limited => limitsAmount.Select(limit => limit.Kind);

    private readonly List<(TKind Kind, Match3BoardItemLimitAmounts Limit)> limitsAmount = [];
    private readonly Dictionary<TKind, int> boardCounts = [];
    private readonly Dictionary<TKind, int> levelCounts = [];

    /// <summary>Sets a limit. Returns false and changes nothing if the kind already has one.</summary>
    public bool SetLimit(TKind kind, Match3BoardItemLimitAmounts limit)
    {
        if (TryGetLimit(kind, out _)) return false;
        limitsAmount.Add((kind, limit));
        return true;
    }

    public void AddToCounter(TKind kind)
    {
        Change(boardCounts, kind, by: 1);
        Change(levelCounts, kind, by: 1);
    }

    public void DeleteFromCounter(TKind kind) => Change(boardCounts, kind, by: -1);

    /// <summary>Corrects the count of the whole play for an item that was counted again although it only changed its place.</summary>
    public void DeleteFromLevelCounter(TKind kind) => Change(levelCounts, kind, by: -1);

    public int GetBoardCount(TKind kind) => boardCounts.GetValueOrDefault(kind);

    public int GetLevelCount(TKind kind) => levelCounts.GetValueOrDefault(kind);

    /// <summary>Whether the limits allow one more item of this kind.</summary>
    public bool AllowsMore(TKind kind) => CheckBoardLimit(kind) && CheckLevelLimit(kind);

    public bool CheckBoardLimit(TKind kind) => !TryGetLimit(kind, out var limit) || GetBoardCount(kind) < limit.Match3BoardItemLimit;

    public bool CheckLevelLimit(TKind kind) =>
        !TryGetLimit(kind, out var limit) || limit.LevelLimitItem < 0 || GetLevelCount(kind) < limit.LevelLimitItem;

    /// <summary>Whether the number of these items in a whole play is limited.</summary>
    public bool HasLevelLimit(TKind kind) => TryGetLimit(kind, out var limit) && limit.LevelLimitItem >= 0;

    /// <summary>
    /// Rolls the dice for one limited kind after another. Returns the first that wins and whose limits allow one more, or else the default.
    /// </summary>
    public TKind GetImmediate()
    {
        foreach (var (kind, limit) in limitsAmount)
            if (dice.Next(1, 100) < limit.ImmediateProbabilityOfItem && AllowsMore(kind)) return kind;
        return default;
    }

    private bool TryGetLimit(TKind kind, out Match3BoardItemLimitAmounts limit)
    {
        foreach (var entry in limitsAmount)
        {
            if (!EqualityComparer<TKind>.Default.Equals(entry.Kind, kind)) continue;
            limit = entry.Limit;
            return true;
        }
        limit = default;
        return false;
    }

    private static void Change(Dictionary<TKind, int> counts, TKind kind, int by) => counts[kind] = counts.GetValueOrDefault(kind) + by;
}
