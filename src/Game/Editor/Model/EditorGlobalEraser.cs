using Dornapel.Game.Board;
using Dornapel.Game.Levels.Data;
using Square = Dornapel.Game.Board.MyBoardItemSquarePosition;

namespace Dornapel.Game.Editor;

/// <summary>Takes the topmost thing off a square: a block or a hidden piece, an obstacle, the sweet, and at last the square.</summary>
public static class EditorGlobalEraser
{
    public static void ExecuteGlobalEraserGlobal(this CandyBoard board, Square at)
    {
        if (board.Level.SquareAt(at) is not { } square) board.Refusal ??= Refusal.NothingToRemove;
        else if (!RemoveBlock(board, at) && !RemoveTopObstacle(board, square) && !RemoveDropType(board, square))
            board.RemoveShape_ThisSquare(at);
    }

    // A block goes only at its main square, and there a hidden piece before a bucket.
    private static bool RemoveBlock(CandyBoard board, Square at)
    {
        var block = LevelBlocks.At(board.Level, at) is { } covering && covering.At == at ? covering : null;
        if (block is null or { Type: SquareGroupBlockType.ChocoKulfiBlock }
            && LevelBlocks.At(board.Level, at, isHidden: true) is { } piece && piece.At == at) block = piece;
        if (block is not null) board.RemoveSquareGroupBlock(block);
        return block is not null;
    }

    private static bool RemoveTopObstacle(CandyBoard board, MyBoardItemSquareData square)
    {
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
