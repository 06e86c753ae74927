using Dornapel.Game.Board;

namespace Dornapel.Game.Engine;

// Members that nothing calls. The rest of each class is in its own file.

public sealed partial class Match3BoardGravityController
{
    public bool CheckIsStable(MyBoardItemSquarePosition pos) => level.Board[pos].IsStable;
}
