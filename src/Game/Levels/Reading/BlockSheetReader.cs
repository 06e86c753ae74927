using Dornapel.Game.Board;
using Dornapel.Game.Levels.Data;
using static Dornapel.Game.Board.SquareGroupBlockType;

namespace Dornapel.Game.Levels;

/// <summary>Adds a designer's block to the level's list for blocks of its kind.</summary>
internal static class BlockSheetReader
{
    /// <param name="squares">The squares with the block's letter, row by row from the top left.</param>
    public static void Read(CandyLevelData level, BlockSheet block, List<MyBoardItemSquarePosition> squares, List<string> faults)
    {
        var covered = Add(level, block, squares);
        if (block.SquareGroupBlockType == None) faults.Add($"{squares[0]}: the block needs a SquareGroupBlockType.");
        // BlockCheck reports an impossible block, which covers no square.
        if (covered.Count == 0 || covered.ToHashSet().SetEquals(squares)) return;
        faults.Add($"{squares[0]}: a {block.SquareGroupBlockType} can't lie on the squares with this letter. "
            + $"Fill {string.Join(' ', covered)}, and give the next block a letter of its own.");
    }

    /// <summary>Adds the block to the level's record. Returns the squares that it covers there; none if the block is impossible.</summary>
    private static IReadOnlyList<MyBoardItemSquarePosition> Add(
        CandyLevelData level, BlockSheet block, List<MyBoardItemSquarePosition> squares)
    {
        var (x, y) = squares[0];
        var (lastX, lastY) = squares[^1];

        // The head of a line that runs up or left is its last square in reading order.
        var (headX, headY) = block.Direction is BlockDirection.Up or BlockDirection.Left ? squares[^1] : squares[0];

        switch (block.SquareGroupBlockType)
        {
            case PurpleChocolateBlock:
                var cakeType = lastY == y ? ChocolateType.Horizontal : ChocolateType.Vertical;
                level.chocolateBlockItem.Add(new() { positionX = x, positionY = y, cakeType = cakeType, itemAmount = block.itemAmount });
                return BlockSquares.Of(level.chocolateBlockItem[^1]);
            case ChocoKulfiBlock:
                level.ChocoKulfiBuckets.Add(
                    new() { positionX = x, positionY = y, itemAmount = block.itemAmount, durability = block.durability });
                return BlockSquares.Of(level.ChocoKulfiBuckets[^1]);
            case IceFreezerBlock:
                level.IceFreezerBlockData.Add(new() { x = x, y = y, itemAmount = block.itemAmount });
                return BlockSquares.Of(level.IceFreezerBlockData[^1]);
            case CandyCollectorBlock:
                level.candyCollectorBlockData.Add(new()
                {
                    primaryX = x,
                    primaryY = y,
                    secondaryX = lastX,
                    secondaryY = lastY,
                    targetType = block.targetType,
                    amount = block.itemAmount,
                });
                return BlockSquares.Of(level.candyCollectorBlockData[^1]);
            case WoodCutter:
                level.WoodCutterBlocks.Add(new() { x = headX, y = headY, CutterLength = squares.Count, Direction = block.Direction });
                return BlockSquares.Of(level.WoodCutterBlocks[^1]);
            case BlueCartoon:
                level.BlueCartoonBlocks.Add(new() { x = headX, y = headY, BlueCartoonLength = squares.Count, Direction = block.Direction });
                return BlockSquares.Of(level.BlueCartoonBlocks[^1]);
            case PillerBalloon:
                level.PillerBalloonBlocks.Add(new() { x = headX, y = headY, PillerLength = squares.Count, Direction = block.Direction });
                return BlockSquares.Of(level.PillerBalloonBlocks[^1]);
            default:
                block.x = x;
                block.y = y;
                level.squareGroupBlocks.Add(block);
                var isKnown = Enum.IsDefined(block.SquareGroupBlockType) && block.SquareGroupBlockType != None;
                return isKnown ? BlockSquares.Of(block) : [];
        }
    }
}
