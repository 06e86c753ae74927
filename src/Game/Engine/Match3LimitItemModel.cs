using Dornapel.Game.Board;

namespace Dornapel.Game.Engine;

/// <summary>Counts and limits of the drops and obstacles of one play. Obstacles are counted by family.</summary>
public sealed class Match3LimitItemModel(Level level)
{
    public ItemCounter<DropItemType> Drops { get; } = new(level.Dice);

    public ItemCounter<ObstacleItemType> Obstacles { get; } = new(level.Dice);

    public void AddToCounter(MyBoardItemSquareModel square, DropItemType type) => Drops.Add(type, AreaOf(square));

    public void AddToCounter(MyBoardItemSquareModel square, ObstacleKind kind) => Obstacles.Add(kind.Family, AreaOf(square));

    public void DeleteFromCounter(MyBoardItemSquareModel square, DropItemType type) => Drops.Remove(type, AreaOf(square));

    public void DeleteFromCounter(MyBoardItemSquareModel square, ObstacleKind kind) => Obstacles.Remove(kind.Family, AreaOf(square));

    // What is born above a spawner or a portal's exit belongs to the area that it falls into.
    private int AreaOf(MyBoardItemSquareModel square)
    {
        var below = level.Board[square.Pos + MyBoardItemSquarePosition.Down];
        return below.IsSpawnZone || level.Portals.IsMatch3PortalOutPoint(below.Pos) ? below.Area : square.Area;
    }
}
