namespace Dornapel.Game.Board;

/// <summary>A rectangle of the board. A level with several of them is played one area after another.</summary>
public sealed record BoardArea(int Index, MyBoardItemSquarePosition Start, MyBoardItemSquarePosition End, bool IsSeparated)
{
    public int Columns => End.SquareCol - Start.SquareCol + 1;

    public int Rows => End.SquareRow - Start.SquareRow + 1;

    public bool Contains(MyBoardItemSquarePosition pos) =>
        pos.SquareCol >= Start.SquareCol && pos.SquareCol <= End.SquareCol &&
        pos.SquareRow >= Start.SquareRow && pos.SquareRow <= End.SquareRow;
}
