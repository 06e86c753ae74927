using Dornapel.Game.Board;
using Dornapel.Game.Levels;
using Dornapel.Game.Levels.Data;
using Square = Dornapel.Game.Board.MyBoardItemSquarePosition;

namespace Dornapel.Game.Editor;

/// <summary>A block of any kind, or a hidden piece. Properties that its kind doesn't use are ignored.</summary>
/// <param name="Type">None for a piece that is hidden in the ice.</param>
/// <param name="At">Its main square.</param>
public sealed record PlacedBlock(SquareGroupBlockType Type, Square At = default)
{
    public ChocoKulfiEnum Piece { get; init; }

    public int BlockAmount { get; init; }

    public int Durability { get; init; }

    /// <summary>Further amounts, for kinds that need more than <see cref="BlockAmount"/>.</summary>
    public IReadOnlyList<int> SecondAmounts { get; init; } = [];

    public IReadOnlyList<DropItemType> BlockDrops { get; init; } = [];

    public CandySpawnPatternTypeData? Pattern { get; init; }

    /// <summary>The direction of a line, from its main square. A box of chocolates points right or down.</summary>
    public BlockDirection Direction { get; init; }

    public int Length { get; init; }

    /// <summary>
    /// The step from a collector's main square, at its top left, to its far corner. It goes down, so its row is negative.
    /// </summary>
    public Square Reach { get; init; }

    public Match3TargetItemEnum Target { get; init; }

    public bool IsHidden => Type == SquareGroupBlockType.None;

    public bool IsLine => Type is SquareGroupBlockType.WoodCutter or SquareGroupBlockType.BlueCartoon or SquareGroupBlockType.PillerBalloon;

    /// <summary>Whether the swap tool moves the whole block with its main square.</summary>
    public bool IsSwappedWithSquare => !IsHidden && !IsLine && Type != SquareGroupBlockType.CandyCollectorBlock;

    public bool CanTurn => IsLine || IsHidden
        || Type is SquareGroupBlockType.PurpleChocolateBlock or SquareGroupBlockType.CandyCollectorBlock;

    private bool IsOrdinary => !IsHidden && !IsLine && Type is not (SquareGroupBlockType.CandyCollectorBlock
        or SquareGroupBlockType.IceFreezerBlock or SquareGroupBlockType.PurpleChocolateBlock or SquareGroupBlockType.ChocoKulfiBlock);

    /// <summary>
    /// Whether the tool for one of these blocks can also remove the other. The tool for a line can remove any line, the tool for an
    /// ordinary block any ordinary block, and every other tool only its own kind.
    /// </summary>
    public bool IsLike(PlacedBlock other) =>
        Type == other.Type || (IsLine && other.IsLine) || (IsOrdinary && other.IsOrdinary);

    /// <summary>The squares that the block covers in the game.</summary>
    public IReadOnlyList<Square> Squares()
    {
        if (IsHidden) return BlockSquares.Of(Piece, At);
        var level = new CandyLevelData();
        LevelBlocks.Add(level, this);
        return BlockSquares.All(level).Single().Squares;
    }

    /// <summary>The block after a quarter turn clockwise.</summary>
    public PlacedBlock Turned() => this switch
    {
        // Each lying piece has an odd number, and is followed by the upright one of the same size.
        { IsHidden: true } => this with { Piece = Piece + ((int)Piece % 2 == 1 ? 1 : -1) },
        // Exchanges the width and the height. Only the height is negative.
        { Type: SquareGroupBlockType.CandyCollectorBlock } => this with { Reach = new(-Reach.SquareRow, -Reach.SquareCol) },
        { CanTurn: false } => this,
        // A box of chocolates turns only between right and down, and a line through all four directions.
        { Type: SquareGroupBlockType.PurpleChocolateBlock } =>
            this with { Direction = Direction == BlockDirection.Right ? BlockDirection.Down : BlockDirection.Right },
        { Direction: BlockDirection.Right } => this with { Direction = BlockDirection.Down },
        { Direction: BlockDirection.Down } => this with { Direction = BlockDirection.Left },
        { Direction: BlockDirection.Up } => this with { Direction = BlockDirection.Right },
        _ => this with { Direction = BlockDirection.Up },
    };

    /// <summary>A new block whose figures make a playable level.</summary>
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
        _ when new PlacedBlock(type).IsLine => new(type) { Length = BlockSquares.MinLineLength },
        _ => new(type) { BlockAmount = 1 },
    };
}
