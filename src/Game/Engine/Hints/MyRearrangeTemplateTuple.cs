using Dornapel.Game.Board;

namespace Dornapel.Game.Engine;

/// <summary>A way to complete a pair with a third sweet and one swap. Both positions are offsets from the pair's first square.</summary>
/// <param name="SquareItemControlPosition">The square whose sweet gets the pair's colour.</param>
/// <param name="BlockerSquarePosition">The gap in the line, which the swap fills.</param>
public readonly record struct MyRearrangeTemplateTuple(
    MyBoardItemSquarePosition SquareItemControlPosition, MyBoardItemSquarePosition BlockerSquarePosition);
