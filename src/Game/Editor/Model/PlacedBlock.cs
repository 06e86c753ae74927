using Dornapel.Game.Board;
using Dornapel.Game.Levels;
using Dornapel.Game.Levels.Data;
using Square = Dornapel.Game.Board.MyBoardItemSquarePosition;

namespace Dornapel.Game.Editor;

/// <summary>
/// Whatever covers several squares, whichever list of the level it stands in. What its kind has no use for stays as it is.
/// </summary>
/// <param name="Type">None for a piece that is hidden in the ice.</param>
/// <param name="At">Its main square.</param>
public sealed record PlacedBlock(SquareGroupBlockType Type, Square At = default)
{
    public ChocoKulfiEnum Piece { get; init; }

    public int BlockAmount { get; init; }

    public int Durability { get; init; }

    public IReadOnlyList<int> SecondAmounts { get; init; } = [];

    public IReadOnlyList<DropItemType> BlockDrops { get; init; } = [];

    public CandySpawnPatternTypeData? Pattern { get; init; }

    /// <summary>Where a line leads. A box of chocolates lies to the right or stands downward.</summary>
    public BlockDirection Direction { get; init; }

    public int Length { get; init; }

    /// <summary>From the main square of a collector to its far corner.</summary>
    public Square Reach { get; init; }

    public Match3TargetItemEnum Target { get; init; }

    public bool IsHidden => Type == SquareGroupBlockType.None;

    public bool IsLine => Type is SquareGroupBlockType.WoodCutter or SquareGroupBlockType.BlueCartoon or SquareGroupBlockType.PillerBalloon;

    /// <summary>It goes along when its main square is swapped.</summary>
    public bool IsSwappedWithSquare => !IsHidden && !IsLine && Type != SquareGroupBlockType.CandyCollectorBlock;

    public bool CanTurn => IsLine || IsHidden
        || Type is SquareGroupBlockType.PurpleChocolateBlock or SquareGroupBlockType.CandyCollectorBlock;

    private bool IsOfManyKinds => !IsHidden && !IsLine && Type is not (SquareGroupBlockType.CandyCollectorBlock
        or SquareGroupBlockType.IceFreezerBlock or SquareGroupBlockType.PurpleChocolateBlock or SquareGroupBlockType.ChocoKulfiBlock);

    /// <summary>Removing with one in hand takes only these: any line with a line, any box with a box, else the very kind.</summary>
    public bool IsLike(PlacedBlock other) =>
        Type == other.Type || (IsLine && other.IsLine) || (IsOfManyKinds && other.IsOfManyKinds);

    /// <summary>The squares that it covers in the game.</summary>
    public IReadOnlyList<Square> Squares()
    {
        if (IsHidden) return BlockSquares.Of(Piece, At);
        var alone = new CandyLevelData();
        LevelBlocks.Add(alone, this);
        return BlockSquares.All(alone).Single().Squares;
    }

    /// <summary>A quarter turn clockwise.</summary>
    public PlacedBlock Turned() => this switch
    {
        { IsHidden: true } => this with { Piece = Piece + ((int)Piece % 2 == 1 ? 1 : -1) },
        { Type: SquareGroupBlockType.CandyCollectorBlock } => this with { Reach = new(-Reach.SquareRow, -Reach.SquareCol) },
        { CanTurn: false } => this,
        { Direction: BlockDirection.Right } => this with { Direction = BlockDirection.Down },
        { IsLine: false } or { Direction: BlockDirection.Up } => this with { Direction = BlockDirection.Right },
        _ => this with { Direction = Direction == BlockDirection.Down ? BlockDirection.Left : BlockDirection.Up },
    };

    /// <summary>A new one of a kind, with which a level can be played at once.</summary>
    public static PlacedBlock New(SquareGroupBlockType type) => type switch
    {
        SquareGroupBlockType.HenBlock or SquareGroupBlockType.IceFreezerBlock => new(type) { BlockAmount = 3 },
        SquareGroupBlockType.BigPenguin => new(type) { BlockAmount = 4 },
        SquareGroupBlockType.PurpleChocolateBlock => new(type) { BlockAmount = 3, Direction = BlockDirection.Right },
        SquareGroupBlockType.ChocoKulfiBlock => new(type) { BlockAmount = 3, Durability = 2 },
        SquareGroupBlockType.CandyCollectorBlock =>
            new(type) { BlockAmount = 10, Reach = new(1, -1), Target = Match3TargetItemEnum.BlueColor },
        SquareGroupBlockType.JamCupsBlock =>
            new(type) { BlockAmount = 1, BlockDrops = [DropItemType.BlueColor, DropItemType.GreenColor, DropItemType.YellowColor] },
        _ => new PlacedBlock(type) is { IsLine: true } line
            ? line with { Length = BlockSquares.ShortestLine } : new(type) { BlockAmount = 1 },
    };
}
