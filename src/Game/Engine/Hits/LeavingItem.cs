using Dornapel.Game.Board;

namespace Dornapel.Game.Engine;

/// <summary>Something that the rules have already taken off the board, and that is still to be seen going.</summary>
public readonly record struct LeavingItem(BoardItem Item, MyBoardItemSquarePosition Pos);
