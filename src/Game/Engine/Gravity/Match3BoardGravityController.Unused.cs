using Dornapel.Game.Board;

namespace Dornapel.Game.Engine;

// Given names that nothing calls. What the game does stands in each class's own file.

public sealed partial class Match3BoardGravityController
{
    public bool CheckIsStable(MyBoardItemSquarePosition pos) => level.Board[pos].IsStable;
}
