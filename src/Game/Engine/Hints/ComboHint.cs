using Dornapel.Game.Board;

namespace Dornapel.Game.Engine;

/// <summary>Two neighbours that go off together when swapped.</summary>
/// <param name="Priority">The hint with the highest value is shown.</param>
public readonly record struct ComboHint(MyBoardItemSquarePosition Primary, MyBoardItemSquarePosition Secondary, int Priority);
