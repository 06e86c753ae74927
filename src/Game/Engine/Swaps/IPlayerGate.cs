using Dornapel.Game.Board;
using Dornapel.Game.Foundation;

namespace Dornapel.Game.Engine;

/// <summary>A lesson that lets the player do only what it shows.</summary>
public interface IPlayerGate
{
    bool IsSwapActionAllowed(MyBoardItemSquarePosition from, MyBoardItemSquarePosition to);

    bool IsClickActionAllowed(MyBoardItemSquarePosition pos);

    bool IsDoubleClickActionAllowed(MyBoardItemSquarePosition pos);

    /// <summary>Whether a booster may be selected, or put back.</summary>
    bool IsBoosterSelectionAllowed(Match3BoosterType type);
}
