using Dornapel.Game.Board;

namespace Dornapel.Game.Engine;

/// <summary>A place for the third sweet of a pair, as offsets from the pair's first square.</summary>
/// <param name="SquareItemControlPosition">The square to recolour.</param>
/// <param name="BlockerSquarePosition">The gap that its sweet would be swapped into.</param>
public readonly record struct MyRearrangeTemplateTuple(
    MyBoardItemSquarePosition SquareItemControlPosition, MyBoardItemSquarePosition BlockerSquarePosition);
