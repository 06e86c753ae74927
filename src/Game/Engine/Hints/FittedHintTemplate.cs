using Dornapel.Game.Board;

namespace Dornapel.Game.Engine;

/// <summary>A swap that completes a shape.</summary>
/// <param name="ItemOffsetPosition">The place of <paramref name="MainPos"/> within the shape.</param>
/// <param name="MainPos">The square that the missing sweet moves to.</param>
/// <param name="PrimaryPos">The neighbour that it comes from.</param>
public sealed record FittedHintTemplate(
    Match3BoardItemTemplate ItemTemplate, MyBoardItemSquarePosition ItemOffsetPosition,
    MyBoardItemSquarePosition MainPos, MyBoardItemSquarePosition PrimaryPos)
{
    public IEnumerable<MyBoardItemSquarePosition> Squares => ItemTemplate.Positions.Select(cell => MainPos + cell - ItemOffsetPosition);
}
