using Dornapel.Game.Board;
using Dornapel.Game.Engine;
using static Dornapel.Game.Board.MyBoardItemSquarePosition;

namespace Dornapel.Game.Obstacles;

/// <summary>Breaks the ropes that special sweets reach. Items can pass at once, while the rope is still falling apart.</summary>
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
        for (var row = -ring - 1; row <= ring + 1; row++)
        {
            for (var column = -ring - 1; column <= ring + 1; column++)
            {
                var offset = new MyBoardItemSquarePosition(column, row);
                foreach (var side in (MyBoardItemSquarePosition[])[Right, Up])
                    if (RingOf(offset, offset + side) == ring) DecreaseBreakableRopeBetween(centre + offset, centre + offset + side);
            }
        }
    }

    public void TriggerAllBreakableRopes()
    {
        foreach (var square in board)
            foreach (var side in FourNeighbours)
                if (board.ValidatePosition(square.Pos + side)) DecreaseBreakableRopeBetween(square.Pos, square.Pos + side);
    }

    /// <summary>The first ring of a blast that reaches both squares, seen from its centre.</summary>
    private static int RingOf(MyBoardItemSquarePosition a, MyBoardItemSquarePosition b) => Math.Max(RingOf(a), RingOf(b));

    // Ring 0 is the centre and the four squares beside it. The further rings are diamonds without their tips.
    private static int RingOf(MyBoardItemSquarePosition square)
    {
        var x = Math.Abs(square.SquareCol);
        var y = Math.Abs(square.SquareRow);
        return x + y <= 1 ? 0 : Math.Max(Math.Max(x, y), x + y - 1);
    }
}
