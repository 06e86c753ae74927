using Dornapel.Game.Board;

namespace Dornapel.Game.Engine;

/// <summary>An item that has left the board, and whose last clip is still playing.</summary>
public readonly record struct LeavingItem(BoardItem Item, MyBoardItemSquarePosition Pos);
