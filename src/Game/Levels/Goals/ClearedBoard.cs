using Dornapel.Game.Board;
using Dornapel.Game.Levels.Data;
using static Dornapel.Game.Board.MyBoardItemSquarePosition;
using Square = Dornapel.Game.Board.MyBoardItemSquarePosition;

namespace Dornapel.Game.Levels;

/// <summary>The board once everything that can be cleared is gone.</summary>
internal sealed class ClearedBoard
{
    public IReadOnlyDictionary<Square, MyBoardItemSquareData> Squares { get; }

    /// <summary>The squares that can never be cleared.</summary>
    private readonly HashSet<Square> closed;

    private readonly List<MultiBoardBaseData> areas;

    public ClearedBoard(CandyLevelData level)
    {
        // Unlike the small penguins, a big one never leaves.
        var bigPenguinSquares = BlockSquares.All(level).Where(block => block.Type == SquareGroupBlockType.BigPenguin)
            .SelectMany(block => block.Squares).ToHashSet();
        var squares = level.squaresItem.Where(square => square.squareType == SquareEnum.Base)
            .ToDictionary(square => new Square(square.x, square.y));
        closed = [.. squares.Keys.Where(at =>
            bigPenguinSquares.Contains(at) || squares[at].obstaclesItemData.Exists(layer => StaysForGood(layer.obstacleType)))];
        Squares = squares.Where(square => !closed.Contains(square.Key)).ToDictionary();
        areas = level.multiBoardBase;

        static bool StaysForGood(ObstacleItemType type) => ObstacleKinds.Exists(type) && ObstacleKinds.Get(type).StaysForGood;
    }

    /// <summary>The index of the area that holds a square, or -1 if none does.</summary>
    public int AreaOf(Square at) => areas.FindIndex(area => area.Contains(at.SquareCol, at.SquareRow));

    /// <summary>Whether this square has a spawner, and no rope above it. Nothing slides into such a square from the side.</summary>
    public bool IsSpawner(Square at) => Squares.TryGetValue(at, out var square) && square.spawn && !IsRopeBetween(at, at + Up);

    /// <summary>Whether a spawner can make things here. The square above has to be a hole, or one that can be cleared.</summary>
    public bool CanSpawn(Square at) => IsSpawner(at) && !closed.Contains(at + Up);

    /// <summary>All squares with a belt. They count as one belt, because a board seldom has two.</summary>
    public HashSet<Square> FindBelts() =>
    [
        .. Squares.Where(square => square.Value.obstaclesItemData.Exists(layer => layer.obstacleType.CheckIsTransporterObstacle()))
            .Select(square => square.Key),
    ];

    /// <summary>
    /// Whether unbreakable ropes keep things from falling from one square into the other. A diagonal fall has two paths around the corner.
    /// </summary>
    public bool IsRopeBetween(Square from, Square to)
    {
        if (from.IsBeside(to)) return IsRopeAt(from, to);
        return IsPathClosed(new(from.SquareCol, to.SquareRow)) && IsPathClosed(new(to.SquareCol, from.SquareRow));

        bool IsPathClosed(Square corner) => IsRopeAt(from, corner) || IsRopeAt(corner, to);
    }

    private bool IsRopeAt(Square from, Square to) => Has(from, RopeTo(to - from)) || Has(to, RopeTo(from - to));

    private bool Has(Square at, ObstacleItemType type) =>
        Squares.TryGetValue(at, out var square) && square.obstaclesItemData.Exists(layer => layer.obstacleType == type);

    private static ObstacleItemType RopeTo(Square side) =>
        side == Up ? ObstacleItemType.RopeUp
        : side == Down ? ObstacleItemType.RopeDown
        : side == Left ? ObstacleItemType.RopeLeft
        : ObstacleItemType.RopeRight;
}
