using Dornapel.Game.Board;

namespace Dornapel.Game.PowerUps;

/// <summary>The rings of a blast, from the inside out. Together they are round: the corners of a square come a ring later.</summary>
internal static class BombRings
{
    // Each ring is struck in this order.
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

    /// <summary>The squares of a ring, from 1, that are on the board.</summary>
    public static List<MyBoardItemSquarePosition> Get(MyBoardManager board, MyBoardItemSquarePosition centre, int ring) =>
        [.. Rings[ring - 1].Select(step => centre + new MyBoardItemSquarePosition(step.Column, step.Row))
            .Where(pos => board.ValidatePosition(pos) && board[pos].IsBase)];

    private static IEnumerable<(int Column, int Row)> Sides(int far) =>
    [
        (0, far), (-1, far), (1, far), (-far, 0), (-far, 1), (-far, -1),
        (far, 0), (far, 1), (far, -1), (0, -far), (-1, -far), (1, -far),
    ];
}
