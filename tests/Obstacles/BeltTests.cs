/*
 * Checks how belts move the contents of their squares after a move, and how the belt pieces are
 * laid out. The ground strings give the direction of each belt square, with the top row first.
 * UseMove spends a move without a swap, so that only the belt acts, and Rest lets the board settle
 * before the rows are compared. Spawning is off, so emptied squares stay visible as underscores.
 */
using Dornapel.Tests.Board;

namespace Dornapel.Tests.Obstacles;

public class BeltTests
{
    // A belt of four squares. The third column is beside the belt, and stays as it is.
    private static readonly string[] Circle = [">v ", "^< "];

    /// <summary>
    /// The belt turns clockwise: y goes right, b down, g left and p up, so "yb/pg" becomes "py/gb".
    /// Boxes, roped sweets and empty squares travel too, but one ribbon stops the whole belt.
    /// </summary>
    [Theory]
    [InlineData("yb", "pg", "py", "gb")]
    [InlineData("y#", "p1", "py", "1#")]
    [InlineData("yb", "_g", "_y", "gb")]
    [InlineData("yb", "2g", "yb", "2g")]
    public void A_move_carries_everything_one_square_on_unless_a_ribbon_blocks_the_belt(
        string top, string bottom, string topAfter, string bottomAfter)
    {
        var board = new TestBoard([$"{top}#", $"{bottom}#"], spawns: false, legend: "1 CrossRope1 BlueColor, 2 Ribbon1", ground: Circle);

        board.UseMove().Rest();

        Assert.Equal([$"{topAfter}#", $"{bottomAfter}#"], board.Rows());
        board.AssertAtRest("after the belt");
    }

    /// <summary>A belt that runs off the board to the right and comes back on the left.</summary>
    [Fact]
    public void A_belt_carries_items_through_its_portal_to_the_other_end()
    {
        // The last square hands its g to the first one, and the others move right.
        var board = new TestBoard(["ybpg"], spawns: false, ground: [">>>>"], beltPortals: "0,0 3,0");

        board.UseMove().Rest();

        Assert.Equal(["gybp"], board.Rows());
        board.AssertAtRest("after the belt");
    }

    [Fact]
    public void A_reshuffle_on_a_running_belt_leaves_guests_alone()
    {
        var board = new TestBoard(["cyb", "ygp"], spawns: false, ground: [">>v", "^<<"]);
        board.UseMove();
        board.Level.Clock.Advance(0.16);

        // The clock has advanced only 0.16 seconds, so the shuffle comes while the belt is still
        // moving.
        board.Level.Shuffle.ShuffleItem(force: true);
        board.Rest();

        Assert.Contains('c', string.Concat(board.Rows()));
    }

    [Fact]
    public void Sweets_match_when_a_belt_brings_them_together()
    {
        // This belt turns the other way. It brings a y from below into the top row, beside the two
        // already there, and the three match.
        var board = new TestBoard(["pyy", "byg"], spawns: false, ground: ["v< ", ">^ "]);

        board.UseMove().Rest();

        Assert.Equal(["___", "pbg"], board.Rows());
    }

    /// <summary>
    /// In "&gt;&gt;&lt;" the last two squares lead into each other and swap b and p, while the
    /// first has nothing leading into it and is dropped. A portal with only one end joins nothing.
    /// </summary>
    [Theory]
    [InlineData(">> ", "", "ybp")]
    [InlineData(" ^ ", "", "ybp")]
    [InlineData(">><", "", "ypb")]
    [InlineData("> <", "0,0", "ybp")]
    public void The_part_of_a_belt_that_leads_nowhere_is_left_out(string belt, string portals, string after)
    {
        var board = new TestBoard(["ybp"], spawns: false, ground: [belt], beltPortals: portals);

        board.UseMove().Rest();

        Assert.Equal([after], board.Rows());
        Assert.All(board.Warnings, warning => Assert.EndsWith("it is left out.", warning, StringComparison.Ordinal));
        Assert.NotEmpty(board.Warnings);
    }

    // Corners are marked c, and straight pieces s, with their turn in degrees.
    [Theory]
    [InlineData(">>v", "^ v", "^<<", "c0 s-90 c-90 / s0  s-180 / c90 s90 c180")]
    [InlineData("v<<", "v ^", ">>^", "c0 s90 c-90 / s-180  s0 / c90 s-90 c180")]
    public void Each_piece_of_a_belt_is_turned_to_fit_the_next(string top, string middle, string bottom, string pieces)
    {
        // The belt rings the box in the middle, which has no piece and leaves a double space in
        // the text. Reversing the ring turns straight pieces by 180 degrees, but leaves the
        // corners as they are.
        var board = new TestBoard(["yyb", "b#p", "ppg"], spawns: false, ground: [top, middle, bottom]).Level.Board;
        string Piece(int column, int row) => board[column, row].Belt is { } belt ? $"{(belt.IsCorner ? 'c' : 's')}{belt.Turn}" : "";

        Assert.Equal(pieces, string.Join(" / ",
            Enumerable.Range(0, 3).Reverse().Select(row => string.Join(' ', Enumerable.Range(0, 3).Select(column => Piece(column, row))))));
    }
}
