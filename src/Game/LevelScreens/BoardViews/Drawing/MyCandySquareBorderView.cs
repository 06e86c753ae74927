using Dornapel.Game.Board;
using static Dornapel.Game.Board.MyBoardItemSquarePosition;

namespace Dornapel.Game.LevelScreens;

/// <summary>
/// A piece of an area's border, drawn where the corners of four squares meet. It has the name of its picture, and its turn in degrees
/// counter-clockwise.
/// </summary>
public readonly record struct MyCandySquareBorderView(string Piece, float Turn)
{
    // An inner corner has one of the four squares in the area, an outer corner three. Unturned, the odd one out is at the lower left.
    private const string CornerInner = "InnerCorner";
    private const string CornerOuter = "OuterCorner";
    private const string Side = "Side";
    private const string Cross = "Cross";
    private const string Inside = "Inside";

    /// <summary>Whether all four squares belong to the area, so that there is no border here.</summary>
    public bool IsInside => Piece == Inside;

    /// <summary>Returns the piece at the upper right corner of a square, or null if none of the four squares is in the area.</summary>
    public static MyCandySquareBorderView? At(MyBoardItemSquarePosition pos, Func<MyBoardItemSquarePosition, bool> isInArea)
    {
        var upperLeft = isInArea(pos + Up);
        var upperRight = isInArea(pos + TopRight);
        var lowerLeft = isInArea(pos);
        var lowerRight = isInArea(pos + Right);
        return (upperLeft, upperRight, lowerLeft, lowerRight) switch
        {
            (false, false, false, false) => null,
            (false, false, true, false) => new(CornerInner, 0),
            (false, false, false, true) => new(CornerInner, 90),
            (false, true, false, false) => new(CornerInner, 180),
            (true, false, false, false) => new(CornerInner, 270),
            (false, false, true, true) => new(Side, 0),
            (false, true, false, true) => new(Side, 90),
            (true, true, false, false) => new(Side, 180),
            (true, false, true, false) => new(Side, 270),
            (false, true, true, false) => new(Cross, 0),
            (true, false, false, true) => new(Cross, 90),
            (true, true, true, false) => new(CornerOuter, 90),
            (true, true, false, true) => new(CornerOuter, 0),
            (true, false, true, true) => new(CornerOuter, 180),
            (false, true, true, true) => new(CornerOuter, 270),
            (true, true, true, true) => new(Inside, 0),
        };
    }
}
