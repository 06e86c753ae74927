/*
 * Erases one layer of a square per call. The extension method looks up the square and then tries
 * three helpers in turn; each returns true once it has removed something, which stops the search.
 * The square itself goes only when all three return false.
 */
using Dornapel.Game.Board;
using Dornapel.Game.Levels.Data;
using Square = Dornapel.Game.Board.MyBoardItemSquarePosition;

namespace Dornapel.Game.Editor;

/// <summary>
/// Removes only the topmost thing on a square: a block or hidden piece, else an obstacle, else the sweet, else the square itself.
/// </summary>
public static class EditorGlobalEraser
{
    public static void ExecuteGlobalEraserGlobal(this CandyBoard board, Square at)
    {
        if (board.Level.SquareAt(at) is not { } square)
        {
            // A hole or a position outside the board ends here. An earlier refusal on this board
            // is kept, and any refusal makes EditorLevel.Edit discard its copy.
            board.Refusal ??= Refusal.NothingToRemove;
            return;
        }
        var isRemoved = RemoveBlock(board, at);
        if (!isRemoved) isRemoved = RemoveTopObstacle(board, square);
        if (!isRemoved) isRemoved = RemoveDropType(board, square);
        if (!isRemoved) board.RemoveShape_ThisSquare(at);
    }

    private static bool RemoveBlock(CandyBoard board, Square at)
    {
        if (!LevelBlocks.IsAnyBlockInSqaure(board.Level, at, out var block)) return false;
        board.RemoveSquareGroupBlock(block);
        return true;
    }

    private static bool RemoveTopObstacle(CandyBoard board, MyBoardItemSquareData square)
    {
        // The last obstacle in the list is the top one; an empty list doesn't match.
        if (square.obstaclesItemData is not [.., var top]) return false;
        board.DestroyObstacleItem(square.Pos, top.obstacleType);
        return true;
    }

    private static bool RemoveDropType(CandyBoard board, MyBoardItemSquareData square)
    {
        if (square.Drop == DropItemType.None) return false;
        board.RemoveDrop_ThisSquare(square.Pos);
        return true;
    }
}
