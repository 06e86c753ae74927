using Dornapel.Game.Board;

namespace Dornapel.Game.Engine;

/// <summary>A swap worth showing.</summary>
/// <param name="TargetPosition">Where the sweet goes.</param>
/// <param name="PrimaryPosition">Where it comes from.</param>
/// <param name="SecondaryPositions">The rest of the shape that it completes.</param>
public sealed record HintPositions(
    MyBoardItemSquarePosition TargetPosition, MyBoardItemSquarePosition PrimaryPosition,
    IReadOnlyList<MyBoardItemSquarePosition> SecondaryPositions);
