using Dornapel.Game.Board;

namespace Dornapel.Game.Engine;

/// <summary>The start and end of a fall: straight down any number of rows, or one square diagonally.</summary>
public readonly record struct Match3BoardGravityPath(MyBoardItemSquarePosition Start, MyBoardItemSquarePosition End)
{
    public bool CheckIsSide => Start.SquareCol != End.SquareCol;
}
