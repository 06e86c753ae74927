using Square = Dornapel.Game.Board.MyBoardItemSquarePosition;

namespace Dornapel.Game.Editor;

public static class BoardSquareFinder
{
    /// <summary>The squares of the rectangle between two corners, column by column.</summary>
    public static IEnumerable<Square> GetSquaresBetween(Square one, Square other) =>
        from column in Enumerable.Range(Math.Min(one.SquareCol, other.SquareCol), Math.Abs(one.SquareCol - other.SquareCol) + 1)
        from row in Enumerable.Range(Math.Min(one.SquareRow, other.SquareRow), Math.Abs(one.SquareRow - other.SquareRow) + 1)
        select new Square(column, row);
}
