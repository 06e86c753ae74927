namespace Dornapel.Game.Board;

/// <summary>One thing for a spawner to make: a drop, an obstacle, or one in the other.</summary>
public sealed record CandySpawnPatternItem
{
    public static readonly CandySpawnPatternItem RandomColour = new();

    public DropItemType DropItemType { get; init; } = DropItemType.RandomDropColor;

    public ObstacleItemType ObstacleItemType { get; init; }
}
