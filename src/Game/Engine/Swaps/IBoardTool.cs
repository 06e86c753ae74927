using Dornapel.Game.Board;

namespace Dornapel.Game.Engine;

/// <summary>A booster in the player's hand: the next press on the board is its.</summary>
public interface IBoardTool
{
    void UseOn(MyBoardItemSquarePosition pos);
}
