using Dornapel.Game.Board;

namespace Dornapel.Game.Engine;

/// <summary>One way to give a pair of equal sweets a third, as steps from the pair's first square.</summary>
/// <param name="SquareItemControlPosition">The square to recolour.</param>
/// <param name="BlockerSquarePosition">The gap that its sweet would be swapped into.</param>
public readonly record struct MyRearrangeTemplateTuple(
    MyBoardItemSquarePosition SquareItemControlPosition, MyBoardItemSquarePosition BlockerSquarePosition);
