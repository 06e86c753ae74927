using Dornapel.Game.Board;
using Dornapel.Game.Levels;
using Dornapel.Game.Levels.Data;
using Square = Dornapel.Game.Board.MyBoardItemSquarePosition;

namespace Dornapel.Game.Editor;

/// <summary>A thing that can be painted on squares, or removed from them.</summary>
public sealed record Match3ToolData(EditorActionSelection Action)
{
    /// <summary>The distance from a square's centre at which its sides begin. A square is 1 wide.</summary>
    private const double DistanceToSides = 0.22;

    /// <summary>Painting with this tool makes holes, and removing makes squares.</summary>
    public static readonly Match3ToolData Hole = new(EditorActionSelection.Shape) { SquareType = SquareEnum.None };

    public SquareEnum SquareType { get; init; } = SquareEnum.Base;

    public DropItemType DropItemType { get; init; }

    public ObstacleItemType ObstacleItemType { get; init; }

    /// <summary>Whether the rope goes to the side of the square that is nearest to the mouse.</summary>
    public bool FollowsEdge { get; init; }

    public PlacedBlock? Block { get; init; }

    public SquareFlag? Flag { get; init; }

    public CandySpawnPatternTypeData? Pattern { get; init; }

    /// <summary>The number of the portal's pair, from 1. 0 stands for the first pair that lacks this end.</summary>
    public int CandyPortalIndex { get; init; }

    /// <summary>Whether a drag places only one thing, instead of one on each square.</summary>
    public bool IsSingle => Action is EditorActionSelection.BlockType or EditorActionSelection.InPortal or EditorActionSelection.OutPortal
        or EditorActionSelection.ConveyorPortal;

    public static Match3ToolData NewBase(DropItemType drop) => new(EditorActionSelection.Shape) { DropItemType = drop };

    public static Match3ToolData NewropTypeTool(DropItemType drop) => new(EditorActionSelection.DropType) { DropItemType = drop };

    public static Match3ToolData NewObstacleType(ObstacleItemType type) =>
        new(EditorActionSelection.ObstacleType) { ObstacleItemType = type };

    public static Match3ToolData NewSquareGroupBlock(PlacedBlock block) => new(EditorActionSelection.BlockType) { Block = block };

    public static Match3ToolData NewFlagTool(SquareFlag flag) => new(EditorActionSelection.Flag) { Flag = flag };

    /// <summary>
    /// The side of a square that a point is at: 0 left, 1 right, 2 top, 3 bottom; -1 near the middle. The point is relative to the
    /// centre.
    /// </summary>
    public static int LocalPointToEdge(double x, double y)
    {
        if (x < -DistanceToSides) return 0;
        if (x > DistanceToSides) return 1;
        if (y > DistanceToSides) return 2;
        return y < -DistanceToSides ? 3 : -1;
    }

    /// <summary>The tool for this side. Null for a rope if the mouse is at no side.</summary>
    public Match3ToolData? AtEdge(int edge)
    {
        if (!FollowsEdge) return this;
        var leftRope = EditorSameTypeValidator.FamilyOf(ObstacleItemType);
        return edge < 0 ? null : this with { ObstacleItemType = leftRope + edge };
    }

    public void PerformOperationOnThisSquare(CandyBoard board, Square at, bool adds)
    {
        var makesHole = SquareType == SquareEnum.None ? adds : !adds;
        switch (Action)
        {
            case EditorActionSelection.Shape when makesHole: board.RemoveShape_ThisSquare(at); break;
            case EditorActionSelection.Shape:
                board.AddShape_ThisSquare(at);
                if (adds && DropItemType == DropItemType.None) board.Clear(at);
                else if (adds && board.Level.SquareAt(at) is { HasClosedObstacle: false } && LevelBlocks.At(board.Level, at) is null)
                    board.AddDrop_ThisSquare(at, DropItemType);
                break;
            case EditorActionSelection.DropType: board.AddDrop_ThisSquare(at, adds ? DropItemType : DropItemType.None); break;
            case EditorActionSelection.ObstacleType when adds: board.GenerateObstacleItem(at, ObstacleItemType); break;
            case EditorActionSelection.ObstacleType: board.DestroyObstacleItem(at, ObstacleItemType); break;
            case EditorActionSelection.BlockType when adds: board.GenerateSquareGroupBlockData(Block! with { At = at }); break;
            case EditorActionSelection.BlockType:
                if (LevelBlocks.At(board.Level, at, Block!.IsHidden) is { } block && block.IsLike(Block))
                    board.RemoveSquareGroupBlock(block);
                break;
            case EditorActionSelection.InPortal or EditorActionSelection.OutPortal when adds:
                board.SetPortalData(at, Action == EditorActionSelection.InPortal, CandyPortalIndex);
                break;
            case EditorActionSelection.InPortal or EditorActionSelection.OutPortal: board.RemovePortal(at); break;
            case EditorActionSelection.ConveyorPortal when adds: board.GenerateConveyorPortal(at); break;
            case EditorActionSelection.ConveyorPortal: board.RemoveConveyorPortal(at); break;
            case EditorActionSelection.Flag: board.SetFlag(at, Flag!, adds); break;
            case EditorActionSelection.SpawnPattern: board.PasteToSquarePattern(at, adds ? Pattern ?? new() : null); break;
        }
    }

    public void ApplyTool(CandyBoard board, IEnumerable<Square> squares, bool adds) =>
        board.ApplyToAll(squares, at => PerformOperationOnThisSquare(board, at, adds));

    /// <summary>The number of things in the level that this tool would paint. Obstacles of the same family are counted together.</summary>
    public int CountOn(CandyLevelData level) => Action switch
    {
        EditorActionSelection.Shape => level.squaresItem.Count(square => square.squareType == SquareType),
        EditorActionSelection.DropType => GetDropCount(level),
        EditorActionSelection.ObstacleType => GetObstacleCount(level),
        EditorActionSelection.BlockType => LevelBlocks.Of(level).Count(block => block.Type == Block!.Type),
        EditorActionSelection.Flag => level.BaseSquares.Count(Flag!.Get),
        EditorActionSelection.SpawnPattern => level.BaseSquares.Count(square => square.spawnPattern is not null),
        EditorActionSelection.ConveyorPortal => level.transporterObstaclePortals.Count,
        _ => level.candyPortalData.Count,
    };

    private int GetDropCount(CandyLevelData level) => level.BaseSquares.Count(square => square.Drop == DropItemType);

    private int GetObstacleCount(CandyLevelData level) => level.BaseSquares.SelectMany(square => square.Obstacles)
        .Count(type => EditorSameTypeValidator.FamilyOf(type) == EditorSameTypeValidator.FamilyOf(ObstacleItemType));

    /// <summary>
    /// The counts that matter for goals: bottles instead of crates, creams including those in machines, and squares without carpet.
    /// </summary>
    public IEnumerable<int> GoalCountsOn(CandyLevelData level)
    {
        const SquareGroupBlockType hiddenPiece = SquareGroupBlockType.None;
        return (Block?.Type, EditorSameTypeValidator.FamilyOf(ObstacleItemType)) switch
        {
            (hiddenPiece, _) => [Supply(Match3TargetItemEnum.ChocoKulfi)],
            (SquareGroupBlockType.MilkBottlesBlock, _) => [Supply(Match3TargetItemEnum.MilkBottle)],
            (SquareGroupBlockType.JamCupsBlock, _) => [Supply(Match3TargetItemEnum.JamCups)],
            (SquareGroupBlockType.CandyCollectorBlock, _) => [GetCandyCollectorCount(level)],
            (SquareGroupBlockType.WhiteYellowCreamMachine, _) =>
                [Supply(Match3TargetItemEnum.WhiteCream), Supply(Match3TargetItemEnum.YellowCream)],
            (_, ObstacleItemType.WhiteCream1) => [Supply(Match3TargetItemEnum.WhiteCream)],
            (_, ObstacleItemType.YellowCream1) => [Supply(Match3TargetItemEnum.YellowCream)],
            (_, ObstacleItemType.BackCarpet) => [level.BaseSquares.Count() - CountOn(level)],
            _ => [CountOn(level)],
        };

        int Supply(Match3TargetItemEnum goal) => EditorTargetCounterSystem.GetTotalTargetCount(goal, level, canCheckSpawn: false);
    }

    private static int GetCandyCollectorCount(CandyLevelData level) => level.candyCollectorBlockData.Sum(collector => collector.amount);
}
