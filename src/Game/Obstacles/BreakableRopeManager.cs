using Dornapel.Game.Board;
using Dornapel.Game.Engine;
using static Dornapel.Game.Board.MyBoardItemSquarePosition;

namespace Dornapel.Game.Obstacles;

/// <summary>Breaks the ropes that special sweets reach. A broken rope no longer blocks, even while it is still falling apart.</summary>
public sealed class BreakableRopeManager(Level level) : IBreakableRopes
{
    private readonly MyBoardManager board = level.Board;

    public void DecreaseBreakableRopeBetween(MyBoardItemSquarePosition a, MyBoardItemSquarePosition b)
    {
        if (!a.IsBeside(b) || !board.IsBreakableRopeBlockingBetween(a, b)) return;
        board[a].BreakableRopes &= ~(b - a).Side;
        board[b].BreakableRopes &= ~(a - b).Side;
        var middle = ((a.SquareCol + b.SquareCol) / 2.0, (a.SquareRow + b.SquareRow) / 2.0);
        var angle = a.SquareRow == b.SquareRow ? 90 : 0;
        level.Add(new Effect(level.GetNewId(), "BreakableRope", middle) { Direction = angle }, State.Break)
            .At(Mark.StartFall, () =>
            {
                level.Gravity.FindSquareGravity(a);
                level.Gravity.FindSquareGravity(b);
            });
    }

    public void TriggerBreakableRopePositions(MyBoardItemSquarePosition centre, int ring)
    {
        // Even ring 0 includes the squares beside the centre.
        var maxOffset = Math.Max(1, ring);
        for (var row = -maxOffset; row <= maxOffset; row++)
        {
            for (var column = -maxOffset; column <= maxOffset; column++)
            {
                var offset = new MyBoardItemSquarePosition(column, row);
                foreach (var side in (MyBoardItemSquarePosition[])[Right, Up])
                {
                    // A rope breaks when the blast has reached the squares on both sides of it.
                    var ringOfRope = Math.Max(RingOf(offset), RingOf(offset + side));
                    if (ringOfRope == ring) DecreaseBreakableRopeBetween(centre + offset, centre + offset + side);
                }
            }
        }
    }

    public void TriggerAllBreakableRopes()
    {
        foreach (var square in board)
            foreach (var side in FourNeighbours)
                if (board.ValidatePosition(square.Pos + side)) DecreaseBreakableRopeBetween(square.Pos, square.Pos + side);
    }

    /// <summary>
    /// The ring of a blast that a square belongs to. Ring 0 is the centre and the four squares beside it. The further rings are diamonds
    /// without their tips.
    /// </summary>
    /// <param name="offset">The square's offset from the centre.</param>
    private static int RingOf(MyBoardItemSquarePosition offset)
    {
        var x = Math.Abs(offset.SquareCol);
        var y = Math.Abs(offset.SquareRow);
        return x + y <= 1 ? 0 : Math.Max(Math.Max(x, y), x + y - 1);
    }
}
