using Dornapel.Game.Board;
using static Dornapel.Game.Board.DropItemType;

namespace Dornapel.Game.Engine;

/// <summary>Two equal sweets, and the places where a third one makes a match possible with a single swap.</summary>
/// <param name="Pair">The positions of the two sweets.</param>
/// <param name="RearrangeControlTuples">The places for the third one, in the order in which they are tried.</param>
public sealed record MyBoardRearrangeTemplate(Match3BoardItemTemplate Pair, IReadOnlyList<MyRearrangeTemplateTuple> RearrangeControlTuples)
{
    /// <summary>Each entry has a pair, and then the places for the third sweet, each with the gap that the swap fills.</summary>
    public static readonly IReadOnlyList<MyBoardRearrangeTemplate> ShuffletemTemplates =
    [
        Create([(0, 0), (1, -1)], ((1, 1), (1, 0)), ((2, 0), (1, 0)), ((-1, -1), (0, -1)), ((0, -2), (0, -1))),
        Create([(0, 0), (-1, -1)], ((-1, 1), (-1, 0)), ((-2, 0), (-1, 0)), ((1, -1), (0, -1)), ((0, -2), (0, -1))),
        Create([(0, 0), (0, -1)], ((1, 1), (0, 1)), ((1, -2), (0, -2)), ((-1, 1), (0, 1)), ((-1, -2), (0, -2))),
        Create([(0, 0), (1, 0)], ((2, 1), (2, 0)), ((2, -1), (2, 0)), ((-1, 1), (-1, 0)), ((-1, -1), (-1, 0))),
    ];

    public static readonly IReadOnlyList<Match3BoardItemTemplate> Pairs = [.. ShuffletemTemplates.Select(template => template.Pair)];

    private static MyBoardRearrangeTemplate Create(
        (int, int)[] pair, params ((int Column, int Row) Control, (int Column, int Row) Gap)[] ways) =>
        new(
            new(priority: 0, powerBoost: None, hintOrder: 0, pair),
            [.. ways.Select(way => new MyRearrangeTemplateTuple(At(way.Control), At(way.Gap)))]);

    private static MyBoardItemSquarePosition At((int Column, int Row) cell) => new(cell.Column, cell.Row);
}
