using Dornapel.Game.Board;

namespace Dornapel.Game.Engine;

/// <summary>A lesson that lets the player do only what it shows.</summary>
public interface IPlayerGate
{
    bool IsSwapActionAllowed(MyBoardItemSquarePosition from, MyBoardItemSquarePosition to);

    bool IsClickActionAllowed(MyBoardItemSquarePosition pos);

    bool IsDoubleClickActionAllowed(MyBoardItemSquarePosition pos);
}
