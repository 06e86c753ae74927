namespace Dornapel.Game.Board;

/// <summary>One item for a spawner to make: a drop, an obstacle, or a drop inside an obstacle.</summary>
public sealed record CandySpawnPatternItem
{
    public static readonly CandySpawnPatternItem RandomColour = new();

    public DropItemType DropItemType { get; init; } = DropItemType.RandomDropColor;

    public ObstacleItemType ObstacleItemType { get; init; }
}
