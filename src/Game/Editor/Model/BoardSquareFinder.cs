/*
 * Turns two corner squares, given in any order, into the squares they span, computed lazily and
 * without checking that a level has them.
 */
using Square = Dornapel.Game.Board.MyBoardItemSquarePosition;

namespace Dornapel.Game.Editor;

/// <summary>
/// Both corners are included, so columns 4 and 2 give 2, 3, 4, and equal corners give one square.
/// </summary>
public static class BoardSquareFinder
{
    /// <summary>The squares of the rectangle between two corners, column by column.</summary>
    public static IEnumerable<Square> GetSquaresBetween(Square corner, Square opposite) =>
        from column in Enumerable.Range(Math.Min(corner.SquareCol, opposite.SquareCol), Math.Abs(corner.SquareCol - opposite.SquareCol) + 1)
        from row in Enumerable.Range(Math.Min(corner.SquareRow, opposite.SquareRow), Math.Abs(corner.SquareRow - opposite.SquareRow) + 1)
        select new Square(column, row);
}
