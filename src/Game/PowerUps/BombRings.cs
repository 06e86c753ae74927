using Dornapel.Game.Board;

namespace Dornapel.Game.PowerUps;

/// <summary>The rings of a blast, from the inside out. The first is a square, and the others are nearly round.</summary>
internal static class BombRings
{
    // The squares of each ring are hit in this order.
    private static readonly (int Column, int Row)[][] Rings =
    [
        [(0, 1), (-1, 1), (1, 1), (-1, 0), (-1, -1), (1, 0), (1, -1), (0, -1)],
        [.. Sides(2)],
        [.. Sides(3), (-2, 2), (2, 2), (-2, -2), (2, -2)],
        [.. Sides(4), (-2, 3), (2, 3), (-2, -3), (2, -3), (-3, 2), (3, 2), (-3, -2), (3, -2)],
        [
            .. Sides(5), (-4, 2), (-2, 4), (-3, 3), (4, 2), (2, 4), (3, 3),
            (-4, -2), (-2, -4), (-3, -3), (4, -2), (2, -4), (3, -3),
        ],
    ];

    /// <summary>The squares of a ring that are on the board. The innermost ring is 1.</summary>
    public static List<MyBoardItemSquarePosition> Get(MyBoardManager board, MyBoardItemSquarePosition centre, int ring) =>
        [.. Rings[ring - 1].Select(step => centre + new MyBoardItemSquarePosition(step.Column, step.Row))
            .Where(pos => board.ValidatePosition(pos) && board[pos].IsBase)];

    /// <summary>The middle three squares of each of the four sides, at this distance from the centre.</summary>
    private static IEnumerable<(int Column, int Row)> Sides(int distance) =>
    [
        (0, distance), (-1, distance), (1, distance), (-distance, 0), (-distance, 1), (-distance, -1),
        (distance, 0), (distance, 1), (distance, -1), (0, -distance), (-1, -distance), (1, -distance),
    ];
}
