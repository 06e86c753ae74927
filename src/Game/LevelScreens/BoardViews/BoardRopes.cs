/*
 * Draws two kinds of rope, plain and breakable, along the edges of squares. Each square holds its
 * ropes as a set of sides, which is matched against a table of edges to place one rope and two
 * knots per side.
 */
using Dornapel.Game.Board;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.LevelScreens;

/// <summary>The ropes between squares, knotted at their ends.</summary>
internal sealed class BoardRopes(MyBoardManager board, BoardBrush brush) : Node
{
    /// <summary>A rope is a quarter as thick as a square is wide.</summary>
    private const float Thickness = 0.25f;

    /// <summary>
    /// Offsets from the middle of a square to the middle of each edge, in squares. Rows count
    /// upwards, so Up is +0.5.
    /// </summary>
    private static readonly (Sides Side, double X, double Y)[] Edges =
        [(Sides.Up, 0, 0.5), (Sides.Down, 0, -0.5), (Sides.Left, -0.5, 0), (Sides.Right, 0.5, 0)];

    protected override void Paint(Painter painter)
    {
        foreach (var square in board.AllSquares)
        {
            Draw(painter, square.Pos, square.Ropes, "obstacles/Rope", "obstacles/RopeDot");
            Draw(painter, square.Pos, square.BreakableRopes, "obstacles/BreakableRope", "obstacles/BreakableRopeDot");
        }
    }

    private void Draw(Painter painter, MyBoardItemSquarePosition pos, Sides sides, string rope, string knot)
    {
        if (sides == Sides.None) return;
        foreach (var (side, x, y) in Edges)
        {
            if ((sides & side) == 0) continue;
            var (column, row) = (pos.SquareCol + x, pos.SquareRow + y);
            // Ropes on the upper and lower edges (x is 0) stay unturned, and those on the left and
            // right are turned by 90 degrees.
            Put(rope, column, row, 1, x == 0 ? 0 : 90);
            // y and x are swapped: the knots lie along the edge.
            Put(knot, column - y, row - x, Thickness, 0);
            // For the right edge of square (2, 3), the rope is centred on (2.5, 3) and the knots
            // on (2.5, 2.5) and (2.5, 3.5).
            Put(knot, column + y, row + x, Thickness, 0);
        }

        void Put(string picture, double column, double row, float length, float turn)
        {
            var point = brush.Plan.PointOf(column, row);
            painter.Draw(brush.Pictures[picture], point.X, point.Y, length * brush.Plan.Square, Thickness * brush.Plan.Square, turn: turn);
        }
    }
}
