using Dornapel.Platform.Chance;

namespace Dornapel.Game.Engine;

/// <summary>How many of each kind lie on the board and were made in this play, and how many there may be.</summary>
public sealed class ItemCounter<TKind>(Dice dice) where TKind : struct, Enum
{
    /// <summary>The limited kinds, in the level's order.</summary>
    public IEnumerable<TKind> Limited => limits.Select(limit => limit.Kind);

    private readonly List<(TKind Kind, ItemLimit Limit)> limits = [];
    private readonly Dictionary<TKind, int> onBoard = [];
    private readonly Dictionary<TKind, int> inLevel = [];

    public void SetLimit(TKind kind, ItemLimit limit)
    {
        if (!TryGetLimit(kind, out _)) limits.Add((kind, limit));
    }

    public void AddToCounter(TKind kind)
    {
        Change(onBoard, kind, 1);
        Change(inLevel, kind, 1);
    }

    public void DeleteFromCounter(TKind kind) => Change(onBoard, kind, -1);

    /// <summary>Something counted twice is one thing still: it only changed its place.</summary>
    public void DeleteFromLevelCounter(TKind kind) => Change(inLevel, kind, -1);

    public int GetBoardCount(TKind kind) => onBoard.GetValueOrDefault(kind);

    public int GetLevelCount(TKind kind) => inLevel.GetValueOrDefault(kind);

    /// <summary>Whether one more is allowed.</summary>
    public bool AllowsMore(TKind kind) => CheckBoardLimit(kind) && CheckLevelLimit(kind);

    public bool CheckBoardLimit(TKind kind) => !TryGetLimit(kind, out var limit) || GetBoardCount(kind) < limit.BoardLimit;

    public bool CheckLevelLimit(TKind kind) =>
        !TryGetLimit(kind, out var limit) || limit.LevelLimit < 0 || GetLevelCount(kind) < limit.LevelLimit;

    /// <summary>A kind of which one should come at once, if the dice say so; the default when there is none.</summary>
    public TKind GetImmediate()
    {
        foreach (var (kind, limit) in limits)
            if (dice.Next(1, 100) < limit.ImmediateProbability && AllowsMore(kind)) return kind;
        return default;
    }

    private bool TryGetLimit(TKind kind, out ItemLimit limit)
    {
        foreach (var entry in limits)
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
