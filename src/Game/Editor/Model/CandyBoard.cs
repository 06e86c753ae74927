using Dornapel.Game.Board;
using Dornapel.Game.Levels;
using Dornapel.Game.Levels.Data;
using static Dornapel.Game.Editor.Refusal;
using Square = Dornapel.Game.Board.MyBoardItemSquarePosition;

namespace Dornapel.Game.Editor;

/// <summary>The operations on the board of a level. An operation that can't be done leaves its reason in <see cref="Refusal"/>.</summary>
public sealed partial class CandyBoard(CandyLevelData level)
{
    private static readonly Square[] RopeSides = [Square.Left, Square.Right, Square.Up, Square.Down];

    /// <summary>The spawners that the designer has turned off in this edit.</summary>
    private readonly HashSet<Square> closedSpawners = [];

    public CandyLevelData Level => level;

    public Refusal? Refusal { get; internal set; }

    /// <summary>Applies a change to several squares. It is refused only if no square accepts it.</summary>
    public void ApplyToAll(IEnumerable<Square> squares, Action<Square> change)
    {
        Refusal? firstRefusal = null;
        var isAccepted = false;
        foreach (var at in squares)
        {
            change(at);
            firstRefusal ??= Refusal;
            isAccepted = isAccepted || Refusal is null;
            Refusal = null;
        }
        Refusal = isAccepted ? null : firstRefusal;
    }

    /// <summary>Removes everything on a square, except for the ground below it and the ropes at its sides.</summary>
    public void Clear(Square at)
    {
        if (level.SquareAt(at) is not { } square) return;
        if (LevelBlocks.At(level, at) is { } block) RemoveSquareGroupBlock(block);
        square.obstaclesItemData.RemoveAll(obstacle => obstacle.obstacleType.GetLayer() is not (CandyLayer.Floor or CandyLayer.Wall));
        square.Drop = DropItemType.None;
    }

    public void AddDrop_ThisSquare(Square at, DropItemType drop)
    {
        if (Need(at) is not { } square || square.Drop == drop) return;
        if (square.Obstacles.Any(type => type.IsLeafAndTeddy())) Refuse(DropInLeaves);
        else square.Drop = drop;
    }

    public void RemoveDrop_ThisSquare(Square at) => AddDrop_ThisSquare(at, DropItemType.None);

    public void GenerateObstacleItem(Square at, ObstacleItemType type)
    {
        if (Need(at) is not { } square || square.Obstacles.Contains(type)) return;
        if (!EditorSameTypeValidator.IsAllowed(square.Obstacles, type)) Refuse(OneOfAFamily);
        else if (!IsBreakableRopeValid(at, type)) Refuse(RopeIsThere);
        else
        {
            square.obstaclesItemData.Add(new() { obstacleType = type });
            if (type.IsLeafAndTeddy()) square.Drop = DropItemType.LeafAndTeddy;
            else if (square is { HasClosedObstacle: true, Drop: DropItemType.RandomDropColor }) square.Drop = DropItemType.None;
        }
    }

    /// <summary>Removes an obstacle of exactly this type. A rope can be removed from either of the two squares that it separates.</summary>
    public void DestroyObstacleItem(Square at, ObstacleItemType type)
    {
        if (Need(at) is not { } square) return;
        var wasCovered = square.HasClosedObstacle;
        if (square.obstaclesItemData.Find(obstacle => obstacle.obstacleType == type) is { } first) square.obstaclesItemData.Remove(first);
        if (OtherSideOf(at, type) is { } other)
            other.Neighbour.obstaclesItemData.RemoveAll(obstacle => obstacle.obstacleType == other.Rope);
        if (wasCovered) Refill(square);
    }

    public void SetFlag(Square at, SquareFlag flag, bool isOn)
    {
        if (Need(at) is not { } square) return;
        flag.Set(square, isOn);
        if (flag != SquareFlag.Spawn || isOn) return;
        square.spawnPattern = null;
        closedSpawners.Add(at);
    }

    /// <summary>Makes the square a spawner with its own copy of the pattern. An empty pattern makes it a plain spawner.</summary>
    /// <param name="pattern">Null only removes the square's present pattern.</param>
    public void PasteToSquarePattern(Square at, CandySpawnPatternTypeData? pattern)
    {
        if (Need(at) is not { } square) return;
        square.spawnPattern = pattern is null or { IsEmpty: true } ? null : LevelCopies.Of(pattern);
        square.spawn |= pattern is not null;
    }

    public void Turn(Square at)
    {
        if (Need(at) is { } square) square.rotationValue = (square.rotationValue + 1) % 4;
    }

    /// <summary>Removes blocks and portals that have lost a square.</summary>
    public void RemoveOrphans()
    {
        var blocks = LevelBlocks.Of(level);
        foreach (var block in blocks.Where(block => block.Squares().Any(at => level.SquareAt(at) is null))) RemoveSquareGroupBlock(block);
        RemovePortalsWhere(at => level.SquareAt(at) is null);
        var ends = level.transporterObstaclePortals;
        var lostPairs = ends.Where(end => level.SquareAt(new(end.x, end.y)) is not { HasBelt: true }).Select(end => end.index).ToHashSet();
        ends.RemoveAll(end => lostPairs.Contains(end.index));
    }

    /// <summary>Adds spawners where an edit has cut squares off from all falling sweets, unless the designer has removed them.</summary>
    /// <param name="before">The level before the edit. Squares that were cut off there already stay so.</param>
    public void AddMissingSpawners(CandyLevelData before)
    {
        var unfed = UnfedSquares.Find(level).FindAll(at => level.SquareAt(at + Square.Up) is null && !IsPortalExit(at));
        if (unfed.Count == 0) return;
        foreach (var at in unfed.Except(closedSpawners).Except(UnfedSquares.Find(before))) level.SquareAt(at)!.spawn = true;
    }

    /// <summary>
    /// Whether the square can have this rope. It can't if the neighbour already has the rope on the edge that they share.
    /// </summary>
    private bool IsBreakableRopeValid(Square at, ObstacleItemType type) =>
        OtherSideOf(at, type) is not { } other || !other.Neighbour.Obstacles.Contains(other.Rope);

    /// <summary>The neighbour that shares the rope's edge, and the rope that this edge has for the neighbour.</summary>
    private (MyBoardItemSquareData Neighbour, ObstacleItemType Rope)? OtherSideOf(Square at, ObstacleItemType type)
    {
        if (!EditorSameTypeValidator.IsRope(type)) return null;
        // The left rope stands for its family. In the enum, the other sides follow it in the order of RopeSides.
        var leftRope = EditorSameTypeValidator.FamilyOf(type);
        var side = type - leftRope;

        // Opposite sides are next to each other in the enum: 0 and 1, 2 and 3.
        var oppositeSide = side ^ 1;
        return level.SquareAt(at + RopeSides[side]) is { } neighbour ? (neighbour, leftRope + oppositeSide) : null;
    }

    /// <summary>Puts a sweet on a square that has become empty.</summary>
    private void Refill(MyBoardItemSquareData square)
    {
        if (square is { Drop: DropItemType.None, HasClosedObstacle: false } && !RegisteredBlocks.Contains(square.Pos))
            square.Drop = DropItemType.RandomDropColor;
    }

    /// <summary>Returns the square, or refuses the operation if there is none.</summary>
    private MyBoardItemSquareData? Need(Square at)
    {
        var square = level.SquareAt(at);
        if (square is null) Refuse(NoSquare);
        return square;
    }

    private void Refuse(Refusal reason) => Refusal ??= reason;
}
