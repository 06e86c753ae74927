using Dornapel.Game.Board;
using Dornapel.Tests.Board;
using static Dornapel.Game.Board.MyBoardItemSquarePosition;

namespace Dornapel.Tests.Obstacles;

public class RopeTests
{
    /// <summary>The squares a and b are in the lower row, with c and d above them. A rope "ac" is between a and c.</summary>
    [Theory]
    [InlineData("ab", false)]
    [InlineData("ab cd", true)]
    [InlineData("ac bd", true)]
    [InlineData("ab ac", true)]
    [InlineData("bd cd", true)]
    [InlineData("ac cd", false)]
    [InlineData("ab bd", false)]
    public void Ropes_separate_diagonal_squares_when_both_ways_around_are_closed(string ropes, bool isClosed)
    {
        var board = new TestBoard(["yy", "yy"], spawns: false).Level.Board;
        MyBoardItemSquarePosition Square(char name) => new((name - 'a') % 2, (name - 'a') / 2);
        foreach (var rope in ropes.Split(' '))
            board[Square(rope[0])].Ropes |= (Square(rope[1]) - Square(rope[0])).Side;

        Assert.Equal(isClosed, board.IsRopeBetween(Square('a'), Square('d')));
        Assert.Equal(isClosed, board.IsRopeBetween(Square('d'), Square('a')));
    }

    [Fact]
    public void A_rope_and_a_breakable_rope_do_not_close_a_corner_together()
    {
        var board = new TestBoard(["yy", "yy"], spawns: false).Level.Board;
        board[0, 0].Ropes = Sides.Right;
        board[0, 0].BreakableRopes = Sides.Up;

        Assert.False(board.IsRopeBetween(new(0, 0), new(1, 1)));
    }

    [Fact]
    public void Nothing_is_swapped_or_falls_across_a_rope()
    {
        string[] rows = ["y#  ", "_y  ", "gygg"];
        var board = new TestBoard(rows, spawns: false, legend: "u RopeUp, l RopeLeft", ground: ["    ", "u   ", " l  "]);

        // Without the rope between the two, this swap would match three "g".
        board.Swap(0, 0, Right).Rest();

        Assert.Equal(rows, board.Rows());
    }

    [Fact]
    public void A_rope_named_by_both_its_squares_counts_once()
    {
        var board = new TestBoard(
            ["yb"], spawns: false, legend: "l RopeLeft BreakableRopeLeft, r RopeRight BreakableRopeRight", ground: ["rl"]).Level.Board;

        Assert.Equal((Sides.Right, Sides.None), (board[0, 0].Ropes, board[1, 0].Ropes));
        Assert.Equal((Sides.Right, Sides.None), (board[0, 0].BreakableRopes, board[1, 0].BreakableRopes));
    }

    [Fact]
    public void Each_ring_of_a_blast_breaks_its_own_ropes()
    {
        var level = new TestBoard([.. Enumerable.Repeat("_________", 9)], spawns: false).Level;
        foreach (var square in level.Board) square.BreakableRopes = Sides.Up | Sides.Right;
        int Count() => level.Board.Sum(square => int.PopCount((int)square.BreakableRopes));

        var brokenByRing = Enumerable.Range(0, 5).Select(ring =>
        {
            var before = Count();
            level.BreakableRopes!.TriggerBreakableRopePositions(new(4, 4), ring);
            return before - Count();
        });

        // Ring 0 is a plus of five squares, with 4 ropes between them. Ring 1 makes it a block of nine, with 8 more. Ring 2 makes it 5 x 5
        // squares without the corners, with 20 more. Each further ring has 8 ropes more than the ring before it.
        Assert.Equal([4, 8, 20, 28, 36], brokenByRing);
    }

    [Fact]
    public void A_bomb_breaks_ropes_and_the_sweets_above_them_fall()
    {
        var board = new TestBoard(["p", "r", "_", "B"], spawns: false, legend: "u BreakableRopeUp", ground: [" ", " ", "u", " "]);

        board.Tap(0, 0).Rest();

        // The bomb destroys "r", and "p" falls through the broken rope.
        Assert.Equal(["_", "_", "_", "p"], board.Rows());
    }
}
