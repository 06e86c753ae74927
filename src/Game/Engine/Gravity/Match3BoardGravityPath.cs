using Dornapel.Game.Board;

namespace Dornapel.Game.Engine;

/// <summary>Where something falls from and to: straight down any number of rows, or one square to a side.</summary>
public readonly record struct Match3BoardGravityPath(MyBoardItemSquarePosition Start, MyBoardItemSquarePosition End)
{
    public bool CheckIsSide => Start.SquareCol != End.SquareCol;
}
