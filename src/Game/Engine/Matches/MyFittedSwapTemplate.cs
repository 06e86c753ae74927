using Dornapel.Game.Board;

namespace Dornapel.Game.Engine;

/// <summary>A shape laid on the board.</summary>
/// <param name="ItemTemplate">The shape.</param>
/// <param name="Square">The square that was asked about; the special sweet appears there.</param>
/// <param name="ItemOffsetPosition">The step of the shape that lies on it.</param>
public sealed record MyFittedSwapTemplate(
    Match3BoardItemTemplate ItemTemplate, MyBoardItemSquarePosition Square, MyBoardItemSquarePosition ItemOffsetPosition)
{
    public IReadOnlyList<MyBoardItemSquarePosition> Squares { get; } =
        [.. ItemTemplate.Positions.Select(cell => Square + cell - ItemOffsetPosition)];
}
