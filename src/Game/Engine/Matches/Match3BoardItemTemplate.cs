using Dornapel.Game.Board;

namespace Dornapel.Game.Engine;

/// <summary>A shape of equal sweets, as offsets from one of its squares.</summary>
public sealed class Match3BoardItemTemplate(int priority, DropItemType powerBoost, int hintOrder, params (int Column, int Row)[] cells)
{
    /// <summary>The worth of a match of this shape. Of all swaps on the board, hints show one with the highest worth.</summary>
    public int Priority { get; } = priority;

    /// <summary>The special sweet that a match of this shape makes.</summary>
    public DropItemType PowerBoost { get; } = powerBoost;

    /// <summary>The position in the order in which hints try the shapes on each square.</summary>
    public int HintOrder { get; } = hintOrder;

    public IReadOnlyList<MyBoardItemSquarePosition> Positions => positions;

    internal ReadOnlySpan<MyBoardItemSquarePosition> Cells => positions;

    private readonly MyBoardItemSquarePosition[] positions =
        [.. cells.Select(cell => new MyBoardItemSquarePosition(cell.Column, cell.Row))];
}
