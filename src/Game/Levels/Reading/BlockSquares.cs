using Dornapel.Game.Board;
using Dornapel.Game.Levels.Data;
using static Dornapel.Game.Board.MyBoardItemSquarePosition;

namespace Dornapel.Game.Levels;

/// <summary>The squares of a level's blocks, and of the pieces in its ice. The main square of each comes first.</summary>
public static class BlockSquares
{
    public const int MinLineLength = 2;
    public const int MaxLineLength = 15;

    /// <summary>All blocks, in the order in which they are put on the board.</summary>
    public static IEnumerable<(SquareGroupBlockType Type, IReadOnlyList<MyBoardItemSquarePosition> Squares)> All(CandyLevelData level) =>
    [
        .. level.squareGroupBlocks.Where(block => Enum.IsDefined(block.SquareGroupBlockType)
            && block.SquareGroupBlockType != SquareGroupBlockType.None)
            .Select(block => (block.SquareGroupBlockType, Of(block))),
        .. level.chocolateBlockItem.Select(box => (SquareGroupBlockType.PurpleChocolateBlock, Of(box))),
        .. level.ChocoKulfiBuckets.Select(bucket => (SquareGroupBlockType.ChocoKulfiBlock, Of(bucket))),
        .. level.IceFreezerBlockData.Select(freezer => (SquareGroupBlockType.IceFreezerBlock, Of(freezer))),
        .. level.candyCollectorBlockData.Select(collector => (SquareGroupBlockType.CandyCollectorBlock, Of(collector))),
        .. level.WoodCutterBlocks.Select(line => (SquareGroupBlockType.WoodCutter, Of(line))),
        .. level.BlueCartoonBlocks.Select(line => (SquareGroupBlockType.BlueCartoon, Of(line))),
        .. level.PillerBalloonBlocks.Select(line => (SquareGroupBlockType.PillerBalloon, Of(line))),
    ];

    public static IReadOnlyList<MyBoardItemSquarePosition> Of(SquareGroupBlockData block) =>
        Of(block.SquareGroupBlockType, block.x, block.y);

    public static IReadOnlyList<MyBoardItemSquarePosition> Of(ChocoKulfiBucketData bucket) =>
        Of(SquareGroupBlockType.ChocoKulfiBlock, bucket.positionX, bucket.positionY);

    public static IReadOnlyList<MyBoardItemSquarePosition> Of(IceFreezerBlockData freezer) =>
        Of(SquareGroupBlockType.IceFreezerBlock, freezer.x, freezer.y);

    /// <summary>The squares that may get ice when a freezer bursts: its own, and those around them.</summary>
    public static IEnumerable<MyBoardItemSquarePosition> GetIcePositions(MyBoardItemSquarePosition freezer) =>
        ((MyBoardItemSquarePosition[])
        [
            Self, Down, Right, BottomRight, Right * 2, BottomRight + Right, Left, BottomLeft, Up, TopRight, Down * 2, BottomRight + Down,
            TopRight + Right, BottomRight * 2, BottomLeft + Down, TopLeft,
        ]).Select(step => freezer + step);

    public static IReadOnlyList<MyBoardItemSquarePosition> Of(ChocolateBlockItemData box)
    {
        var first = new MyBoardItemSquarePosition(box.positionX, box.positionY);
        return [first, first + (box.cakeType == ChocolateType.Vertical ? Down : Right)];
    }

    /// <summary>
    /// The squares column by column from the left, each from the top. The corners may be given in any order. Empty if the collector is
    /// larger than any board.
    /// </summary>
    public static IReadOnlyList<MyBoardItemSquarePosition> Of(CandyCollectorBlockData collector)
    {
        var left = Math.Min(collector.primaryX, collector.secondaryX);
        var right = Math.Max(collector.primaryX, collector.secondaryX);
        var bottom = Math.Min(collector.primaryY, collector.secondaryY);
        var top = Math.Max(collector.primaryY, collector.secondaryY);
        if ((long)right - left >= LevelCheck.MaxBoardSize || (long)top - bottom >= LevelCheck.MaxBoardSize) return [];
        return
        [
            .. from column in Enumerable.Range(left, right - left + 1)
               from row in Enumerable.Range(bottom, top - bottom + 1).Reverse()
               select new MyBoardItemSquarePosition(column, row),
        ];
    }

    public static IReadOnlyList<MyBoardItemSquarePosition> Of(WoodCutterBlockData line) =>
        AddInTemplate(line.x, line.y, line.CutterLength, line.Direction);

    public static IReadOnlyList<MyBoardItemSquarePosition> Of(BlueCartoonBlockData line) =>
        AddInTemplate(line.x, line.y, line.BlueCartoonLength, line.Direction);

    public static IReadOnlyList<MyBoardItemSquarePosition> Of(PillerBalloonBlockData line) =>
        AddInTemplate(line.x, line.y, line.PillerLength, line.Direction);

    /// <summary>Horizontal pieces start at their right end, vertical ones at the top.</summary>
    public static IReadOnlyList<MyBoardItemSquarePosition> Of(ChocoKulfiEnum piece, MyBoardItemSquarePosition first) => piece switch
    {
        ChocoKulfiEnum.ChocoKulfi2x1H => [first, first + Left],
        ChocoKulfiEnum.ChocoKulfi2x1V => [first, first + Down],
        ChocoKulfiEnum.ChocoKulfi3x1H => [first, first + Left, first + Left * 2],
        ChocoKulfiEnum.ChocoKulfi3x1V => [first, first + Down, first + Down * 2],
        ChocoKulfiEnum.ChocoKulfi5x2H => Slab(first, Left, Down),
        ChocoKulfiEnum.ChocoKulfi5x2V => Slab(first, Down, Right),
        _ => [],
    };

    public static MyBoardItemSquarePosition StepOf(BlockDirection direction) => direction switch
    {
        BlockDirection.Up => Up,
        BlockDirection.Down => Down,
        BlockDirection.Left => Left,
        _ => Right,
    };

    /// <summary>The ten squares of a piece of 5 x 2.</summary>
    private static IReadOnlyList<MyBoardItemSquarePosition> Slab(
        MyBoardItemSquarePosition first, MyBoardItemSquarePosition along, MyBoardItemSquarePosition across) =>
    [
        first, first + across,
        .. Enumerable.Range(1, 4).Select(step => first + along * step),
        .. Enumerable.Range(1, 4).Select(step => first + along * step + across),
    ];

    /// <summary>The squares of a line. Empty if the line is too short or too long, or has no direction.</summary>
    private static IReadOnlyList<MyBoardItemSquarePosition> AddInTemplate(int x, int y, int length, BlockDirection direction)
    {
        if (length is < MinLineLength or > MaxLineLength || !Enum.IsDefined(direction)) return [];
        return [.. Enumerable.Range(0, length).Select(step => new MyBoardItemSquarePosition(x, y) + StepOf(direction) * step)];
    }

    private static IReadOnlyList<MyBoardItemSquarePosition> Of(SquareGroupBlockType type, int x, int y) =>
        [.. SquareGroupBlockKinds.Get(type).Shape.Select(step => new MyBoardItemSquarePosition(x, y) + step)];
}
