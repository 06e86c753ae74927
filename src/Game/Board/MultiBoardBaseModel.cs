namespace Dornapel.Game.Board;

/// <summary>A rectangular area of the board. If a level has several, they are played one after another.</summary>
/// <param name="IsSeparated">If false, the area's ropes, jelly and ribbons break when the player leaves it.</param>
public sealed record MultiBoardBaseModel(
    int Index, MyBoardItemSquarePosition StartPosition, MyBoardItemSquarePosition EndPosition, bool IsSeparated)
{
    public int Columns => EndPosition.SquareCol - StartPosition.SquareCol + 1;

    public int Rows => EndPosition.SquareRow - StartPosition.SquareRow + 1;

    public bool Contains(MyBoardItemSquarePosition pos) =>
        pos.SquareCol >= StartPosition.SquareCol && pos.SquareCol <= EndPosition.SquareCol &&
        pos.SquareRow >= StartPosition.SquareRow && pos.SquareRow <= EndPosition.SquareRow;

    public override string ToString() => $"[{Index}: {StartPosition},{EndPosition}]";
}
