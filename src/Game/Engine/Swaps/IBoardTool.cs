using Dornapel.Game.Board;

namespace Dornapel.Game.Engine;

/// <summary>A booster that the player has selected. It receives the next press on the board.</summary>
public interface IBoardTool
{
    void UseOn(MyBoardItemSquarePosition pos);
}
