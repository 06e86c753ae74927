namespace Dornapel.Game.Board;

/// <summary>One layer of an obstacle on a square. Losing a layer puts a fresh one in its place.</summary>
public sealed class BoardCandyObstacleItemModel(int guid, ObstacleKind kind, double now) : BoardItem(guid)
{
    public ObstacleKind Kind { get; } = kind;

    public ObstacleItemType Type => Kind.Type;

    public override string Name { get; } = kind.Name;

    /// <summary>When it last took a hit. A fresh layer counts as just hit: one blow never takes two layers.</summary>
    public double LastHitTime { get; set; } = now;

    /// <summary>What was hit a moment ago takes no other hit yet.</summary>
    public bool IsReady(double now) => now - LastHitTime >= Kind.TriggerDelay;

    /// <summary>Quarter turns, for kinds that have a direction.</summary>
    public int RotationValue { get; init; }
}
