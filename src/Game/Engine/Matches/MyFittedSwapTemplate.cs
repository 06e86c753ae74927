using Dornapel.Game.Board;

namespace Dornapel.Game.Engine;

/// <summary>A shape laid on the board.</summary>
/// <param name="Template">The shape.</param>
/// <param name="Square">The square that was asked about; the special sweet appears there.</param>
/// <param name="Offset">The step of the shape that lies on it.</param>
public sealed record MyFittedSwapTemplate(Match3BoardItemTemplate Template, MyBoardItemSquarePosition Square, MyBoardItemSquarePosition Offset)
{
    public IReadOnlyList<MyBoardItemSquarePosition> Squares { get; } =
        [.. Template.Positions.Select(cell => Square + cell - Offset)];
}
