namespace Dornapel.Game.Board;

/// <summary>One layer of an obstacle on a square. When it breaks, a new object for the next layer replaces it.</summary>
public sealed class BoardCandyObstacleItemModel(int guid, ObstacleKind kind, double lastHitTime) : BoardItem(guid)
{
    public ObstacleKind Kind { get; } = kind;

    public ObstacleItemType Type => Kind.Type;

    public override string Name { get; } = kind.Name;

    /// <summary>The time of the last hit. A new layer counts as just hit, so that one hit never breaks two layers.</summary>
    public double LastHitTime { get; set; } = lastHitTime;

    /// <summary>Whether enough time has passed since the last hit to take another.</summary>
    public bool IsReady(double now) => now - LastHitTime >= Kind.TriggerDelay;

    /// <summary>Quarter turns, for kinds that have a direction.</summary>
    public int RotationValue { get; init; }
}
