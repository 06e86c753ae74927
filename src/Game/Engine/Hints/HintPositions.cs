using Dornapel.Game.Board;

namespace Dornapel.Game.Engine;

/// <summary>A swap worth showing.</summary>
/// <param name="TargetPosition">The square that the sweet moves to.</param>
/// <param name="PrimaryPosition">The square that it comes from.</param>
/// <param name="SecondaryPositions">The other squares of the shape that it completes.</param>
public sealed record HintPositions(
    MyBoardItemSquarePosition TargetPosition, MyBoardItemSquarePosition PrimaryPosition,
    IReadOnlyList<MyBoardItemSquarePosition> SecondaryPositions);
