using Dornapel.Game.Board;
using static Dornapel.Game.Board.MyBoardItemSquarePosition;

namespace Dornapel.Game.LevelScreens;

/// <summary>
/// The piece of the board's frame on the corner that four squares share: which picture, and how it is turned, in degrees
/// counter-clockwise.
/// </summary>
public readonly record struct MyCandySquareBorderView(string Picture, float Turn)
{
    private const string Inner = "board/BorderInnerCorner";
    private const string Outer = "board/BorderOuterCorner";
    private const string Side = "board/BorderSide";
    private const string Cross = "board/BorderCross";
    private const string Inside = "board/BorderInside";

    /// <summary>A glint where four tiles meet, and no part of the frame.</summary>
    public bool IsInside => Picture == Inside;

    /// <summary>The piece at the upper right corner of a square; null where nothing of the board is near.</summary>
    public static MyCandySquareBorderView? At(MyBoardManager board, MyBoardItemSquarePosition pos) =>
        (board[pos + Up].IsBase, board[pos + TopRight].IsBase, board[pos].IsBase, board[pos + Right].IsBase) switch
        {
            (false, false, false, false) => null,
            (false, false, true, false) => new(Inner, 0),
            (false, false, false, true) => new(Inner, 90),
            (false, true, false, false) => new(Inner, 180),
            (true, false, false, false) => new(Inner, 270),
            (false, false, true, true) => new(Side, 0),
            (false, true, false, true) => new(Side, 90),
            (true, true, false, false) => new(Side, 180),
            (true, false, true, false) => new(Side, 270),
            (false, true, true, false) => new(Cross, 0),
            (true, false, false, true) => new(Cross, 90),
            (true, true, true, false) => new(Outer, 90),
            (true, true, false, true) => new(Outer, 0),
            (true, false, true, true) => new(Outer, 180),
            (false, true, true, true) => new(Outer, 270),
            (true, true, true, true) => new(Inside, 0),
        };
}
