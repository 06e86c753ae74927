/*
 * Paints plain ropes and then breakable ones, each through the same Draw with its own picture set,
 * side flags and board check. Draw first lays a straight piece on each roped edge, as the squares'
 * flags tell. It then visits the corners of the grid and asks the board which ropes meet there, to
 * choose a joint or an end.
 */
using Dornapel.Game.Board;
using Dornapel.Platform.Scene;
using static Dornapel.Game.Board.MyBoardItemSquarePosition;

namespace Dornapel.Game.LevelScreens;

/// <summary>The ropes between squares. A joint connects ropes that meet, and a single end has a knot.</summary>
internal sealed class RopeItemView(MyBoardManager board, BoardBrush brush) : Node
{
    /// <summary>The thickness of a rope, in squares.</summary>
    private const float Thickness = 0.25f;
    private const float JointSize = 0.625f;

    private const string StraightPiece = "";

    /// <summary>
    /// Offsets from the middle of a square to the middle of its edge, in squares, with rows counted
    /// upwards.
    /// </summary>
    private static readonly (Sides Side, double X, double Y)[] Edges =
        [(Sides.Up, 0, 0.5), (Sides.Down, 0, -0.5), (Sides.Left, -0.5, 0), (Sides.Right, 0.5, 0)];

    protected override void Paint(Painter painter)
    {
        Draw(painter, "obstacles/Rope", square => square.Ropes, isBreakable: false);
        Draw(painter, "obstacles/BreakableRope", square => square.BreakableRopes, isBreakable: true);
    }

    private void Draw(Painter painter, string rope, Func<MyBoardItemSquareModel, Sides> sidesOf, bool isBreakable)
    {
        var hasRopes = false;
        for (var i = 0; i < board.GetAllSquares.Count; i++)
        {
            var square = board.GetAllSquares[i];
            foreach (var (side, x, y) in Edges)
            {
                if ((sidesOf(square) & side) == 0) continue;
                hasRopes = true;
                // An edge above or below has x = 0 and its rope lies flat. The edges at the left
                // and right need a quarter turn.
                Put(StraightPiece, square.Pos.SquareCol + x, square.Pos.SquareRow + y, length: 1, Thickness, turn: x == 0 ? 0 : 90);
            }
        }
        // Without a rope of this sort no corner can need a joint, so the walk over the corners is
        // spared.
        if (!hasRopes) return;

        // Starting at -1 takes in the corners on the bottom and left rim: a board 9 wide has 10
        // corners in a row, from column -1 to 8. The squares around a rim corner lie partly
        // outside the board, so the checks below must accept such positions.
        for (var row = -1; row < board.Height; row++)
        {
            for (var column = -1; column < board.Width; column++)
            {
                // The four squares around the joint.
                var bottomLeft = new MyBoardItemSquarePosition(column, row);
                var bottomRight = bottomLeft + Right;
                var topLeft = bottomLeft + Up;
                var topRight = bottomLeft + TopRight;
                // A rope between two squares side by side runs up or down from the corner, and one
                // between two stacked squares runs left or right.
                var piece = RopeConnectingItemView.Of(
                    down: IsRopeBetween(bottomLeft, bottomRight), right: IsRopeBetween(bottomRight, topRight),
                    up: IsRopeBetween(topRight, topLeft), left: IsRopeBetween(topLeft, bottomLeft));
                if (piece is not { } joint) continue;
                var size = joint.Piece == RopeConnectingItemView.End ? Thickness : JointSize;
                Put(joint.Piece, column + 0.5, row + 0.5, size, size, joint.Turn);
            }
        }

        bool IsRopeBetween(MyBoardItemSquarePosition a, MyBoardItemSquarePosition b) =>
            isBreakable ? board.IsBreakableRopeBlockingBetween(a, b) : board.IsRopeBlockingBetween(a, b);

        void Put(string piece, double column, double row, float length, float thickness, float turn)
        {
            var point = brush.Plan.PointOf(column, row);
            var square = brush.Plan.Square;
            painter.Draw(brush.Pictures[rope, piece], point.X, point.Y, length * square, thickness * square, turn: turn);
        }
    }
}
