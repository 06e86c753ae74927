/*
 * Converts between a level's separate block lists and uniform PlacedBlock records. Of builds the
 * records, the lookups search that result, and Add writes one record back to the list for its
 * type; Set empties the lists and calls Add for each block. The records are built anew on each
 * read, so a changed record reaches the level only through Set or Add. PlacedBlock.Squares in turn
 * calls Add on an empty level, so Add must not call Squares.
 */
using System.Diagnostics.CodeAnalysis;
using Dornapel.Game.Board;
using Dornapel.Game.Levels;
using Dornapel.Game.Levels.Data;
using Square = Dornapel.Game.Board.MyBoardItemSquarePosition;

namespace Dornapel.Game.Editor;

/// <summary>Reads and writes the nine lists of blocks and hidden pieces in a level as one.</summary>
public static class LevelBlocks
{
    /// <summary>
    /// Hidden pieces are told apart by the type None alone. That is why Of skips entries of
    /// squareGroupBlocks with this type: they would otherwise be read as hidden pieces.
    /// </summary>
    private const SquareGroupBlockType HiddenPiece = SquareGroupBlockType.None;

    /// <summary>All blocks. Hidden pieces come last, because they lie under the others.</summary>
    public static List<PlacedBlock> Of(CandyLevelData level) =>
    [
        .. level.squareGroupBlocks.Where(it => it.SquareGroupBlockType != SquareGroupBlockType.None).Select(it =>
            new PlacedBlock(it.SquareGroupBlockType, new(it.x, it.y))
            {
                BlockAmount = it.itemAmount, SecondAmounts = it.secondaryItemsAmount, BlockDrops = it.dropTypes,
                Pattern = it.spawnPatternData,
            }),
        .. level.candyCollectorBlockData.Select(
            it => new PlacedBlock(SquareGroupBlockType.CandyCollectorBlock, new(it.primaryX, it.primaryY))
        {
            Reach = new(it.secondaryX - it.primaryX, it.secondaryY - it.primaryY), Target = it.targetType, BlockAmount = it.amount,
        }),
        .. level.IceFreezerBlockData.Select(
            it => Block(SquareGroupBlockType.IceFreezerBlock, it.x, it.y) with { BlockAmount = it.itemAmount }),
        .. level.chocolateBlockItem.Select(it => Block(SquareGroupBlockType.PurpleChocolateBlock, it.positionX, it.positionY) with
        {
            BlockAmount = it.itemAmount, Direction = it.cakeType == ChocolateType.Vertical ? BlockDirection.Down : BlockDirection.Right,
        }),
        .. level.WoodCutterBlocks.Select(it => Line(SquareGroupBlockType.WoodCutter, it.x, it.y, it.CutterLength, it.Direction)),
        .. level.PillerBalloonBlocks.Select(it => Line(SquareGroupBlockType.PillerBalloon, it.x, it.y, it.PillerLength, it.Direction)),
        .. level.BlueCartoonBlocks.Select(it => Line(SquareGroupBlockType.BlueCartoon, it.x, it.y, it.BlueCartoonLength, it.Direction)),
        .. level.ChocoKulfiBuckets.Select(it =>
            Block(SquareGroupBlockType.ChocoKulfiBlock, it.positionX, it.positionY) with { BlockAmount = it.itemAmount,
                Durability = it.durability }),
        .. level.ChocoKulfis.Where(it => it.ChocoKulfiType != ChocoKulfiEnum.None)
            .Select(it => Block(HiddenPiece, it.x, it.y) with { Piece = it.ChocoKulfiType }),
    ];

    /// <summary>The block that covers a square. With <paramref name="isHidden"/>, the hidden piece there instead.</summary>
    public static PlacedBlock? At(CandyLevelData level, Square at, bool isHidden = false) =>
        Of(level).Find(block => block.IsHidden == isHidden && block.Squares().Contains(at));

    /// <summary>
    /// Finds the block that covers a square, or the hidden piece whose main square this is. A hidden piece takes precedence over a bucket,
    /// but not over any other block.
    /// </summary>
    public static bool IsAnyBlockInSqaure(CandyLevelData level, Square at, [NotNullWhen(true)] out PlacedBlock? block)
    {
        // A hidden piece matches by its main square only, so pointing at another square that it
        // covers doesn't find it here, whereas At does find it there.
        var candidates = Of(level).FindAll(other => other.IsHidden ? other.At == at : other.Squares().Contains(at));
        // Hidden pieces are last in the list.
        var firstNonBucket = candidates.Find(other => other.Type != SquareGroupBlockType.ChocoKulfiBlock);
        // With a bucket over a hidden piece, the candidates are bucket and piece, and the piece
        // wins. With a box of chocolates over it, the box comes first and wins. If only a bucket
        // is there, the search for a non-bucket gives null and the bucket is taken; without
        // candidates the result is null.
        block = firstNonBucket ?? candidates.FirstOrDefault();
        return block is not null;
    }

    /// <summary>
    /// A set, so a square that several blocks cover is counted once.
    /// </summary>
    public static HashSet<Square> Covered(CandyLevelData level) => [.. BlockSquares.All(level).SelectMany(block => block.Squares)];

    /// <summary>Replaces all blocks of a level. They are sorted by their first square in the order of reading.</summary>
    public static void Set(CandyLevelData level, IEnumerable<PlacedBlock> blocks)
    {
        // The list is completed before the level's lists are replaced, so a lazy sequence that
        // reads from this level still sees the old blocks. The first square needn't be the main
        // one, as with a line that points left. Hidden pieces sort by their main square, and
        // blocks with equal keys keep their given order. For example, column 2 of row 5 has the
        // key (-5, 2) and precedes column 0 of row 4 with (-4, 0).
        var ordered = blocks.OrderBy(block => block.IsHidden ? ReadingPlace(block.At) : block.Squares().Min(ReadingPlace)).ToList();
        // Assigning new lists, instead of clearing the old ones, leaves a list unchanged for any
        // other holder of it.
        level.squareGroupBlocks = [];
        level.candyCollectorBlockData = [];
        level.IceFreezerBlockData = [];
        level.chocolateBlockItem = [];
        level.WoodCutterBlocks = [];
        level.PillerBalloonBlocks = [];
        level.BlueCartoonBlocks = [];
        level.ChocoKulfiBuckets = [];
        level.ChocoKulfis = [];
        foreach (var block in ordered) Add(level, block);
    }

    /// <summary>A key that sorts squares in the order of reading: from the top row down, and from left to right.</summary>
    public static (int, int) ReadingPlace(Square at) => (-at.SquareRow, at.SquareCol);

    /// <summary>
    /// Appends the block without checking for overlaps or the board's edge, and without sorting. It
    /// must add exactly one entry, because PlacedBlock.Squares expects a single block in its
    /// scratch level. A field written here has to be read back in Of, or it is lost at the next
    /// Set.
    /// </summary>
    internal static void Add(CandyLevelData level, PlacedBlock block)
    {
        var (x, y) = block.At;
        // Only the collector uses the far corner, which is stored as a position and not as a step.
        // A collector at (3, 5) with the reach (1, -1) is stored with the corner (4, 4), and Of
        // subtracts the main square to get (1, -1) again.
        var (farX, farY) = block.At + block.Reach;
        switch (block.Type)
        {
            case HiddenPiece:
                level.ChocoKulfis.Add(new() { x = x, y = y, ChocoKulfiType = block.Piece });
                break;
            case SquareGroupBlockType.CandyCollectorBlock:
                level.candyCollectorBlockData.Add(
                    new()
                    {
                        primaryX = x,
                        primaryY = y,
                        secondaryX = farX,
                        secondaryY = farY,
                        targetType = block.Target,
                        amount = block.BlockAmount
                    });
                break;
            case SquareGroupBlockType.IceFreezerBlock:
                level.IceFreezerBlockData.Add(new() { x = x, y = y, itemAmount = block.BlockAmount });
                break;
            case SquareGroupBlockType.PurpleChocolateBlock:
                // The file knows only two ways to lie. Any direction other than Down is stored as
                // horizontal and comes back from Of as Right.
                var cakeType = block.Direction == BlockDirection.Down ? ChocolateType.Vertical : ChocolateType.Horizontal;
                level.chocolateBlockItem.Add(new() { positionX = x, positionY = y, cakeType = cakeType, itemAmount = block.BlockAmount });
                break;
            case SquareGroupBlockType.ChocoKulfiBlock:
                level.ChocoKulfiBuckets.Add(
                    new() { positionX = x, positionY = y, itemAmount = block.BlockAmount, durability = block.Durability });
                break;
            case SquareGroupBlockType.WoodCutter:
                level.WoodCutterBlocks.Add(new() { x = x, y = y, CutterLength = block.Length, Direction = block.Direction });
                break;
            case SquareGroupBlockType.PillerBalloon:
                level.PillerBalloonBlocks.Add(new() { x = x, y = y, PillerLength = block.Length, Direction = block.Direction });
                break;
            case SquareGroupBlockType.BlueCartoon:
                level.BlueCartoonBlocks.Add(new() { x = x, y = y, BlueCartoonLength = block.Length, Direction = block.Direction });
                break;
            // Takes every type without a list of its own; the entry stores the type, so Of can
            // restore it. A type that gets its own list needs a case here and a branch in Of.
            default:
                // The amounts, sweets and pattern are copied, so the level doesn't share them with
                // the record. A missing or empty pattern is written as a new object, so it comes
                // back from Of as an empty pattern, not as null.
                level.squareGroupBlocks.Add(new()
                {
                    x = x,
                    y = y,
                    SquareGroupBlockType = block.Type,
                    itemAmount = block.BlockAmount,
                    secondaryItemsAmount = [.. block.SecondAmounts],
                    dropTypes = [.. block.BlockDrops],
                    spawnPatternData = block.Pattern is null or { IsEmpty: true } ? new() : LevelCopies.Of(block.Pattern),
                });
                break;
        }
    }

    private static PlacedBlock Block(SquareGroupBlockType type, int x, int y) => new(type, new(x, y));

    /// <summary>
    /// The three kinds of line differ only in the name of their length field, so Of passes that
    /// value in.
    /// </summary>
    private static PlacedBlock Line(SquareGroupBlockType type, int x, int y, int length, BlockDirection direction) =>
        Block(type, x, y) with { Length = length, Direction = direction };
}
