using Dornapel.Game.Board;

namespace Dornapel.Game.Engine;

/// <summary>A shape that was found on the board.</summary>
/// <param name="Square">The square that the search started from. The special sweet appears there.</param>
/// <param name="ItemOffsetPosition">The place of <paramref name="Square"/> within the shape.</param>
public sealed record MyFittedSwapTemplate(
    Match3BoardItemTemplate ItemTemplate, MyBoardItemSquarePosition Square, MyBoardItemSquarePosition ItemOffsetPosition)
{
    public IReadOnlyList<MyBoardItemSquarePosition> Squares { get; } =
        [.. ItemTemplate.Positions.Select(cell => Square + cell - ItemOffsetPosition)];
}
