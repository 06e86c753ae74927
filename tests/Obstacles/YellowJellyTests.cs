/*
 * Checks when and where a jelly spreads. Each test lays out a one-row board as text, with spawning
 * off so that no new sweets blur the result, then spends moves and compares the row once the board
 * rests. Two tests hold the board busy with an animation token, because the growth for a move
 * normally waits for the rest.
 */
using Dornapel.Game.Board;
using Dornapel.Tests.Board;

namespace Dornapel.Tests.Obstacles;

public class YellowJellyTests
{
    private const string Legend = "j YellowJelly1, w RopeRight, s BreakableRopeRight, t Penguin";

    [Theory]
    [InlineData("jr", "  ", "jj")]
    [InlineData("j_", "  ", "jj")]
    [InlineData("jB", "  ", "jj")]
    [InlineData("j#", "  ", "j#")]
    [InlineData("jc", "  ", "jc")]
    [InlineData("jt", "  ", "jt")]
    [InlineData("jr", "w ", "jr")]
    [InlineData("jr", "s ", "jr")]
    public void Jelly_grows_over_sweets_and_empty_squares_but_not_across_a_rope(string row, string ground, string after)
    {
        var board = new TestBoard([row], spawns: false, legend: Legend, ground: [ground], goals: [Match3TargetItemEnum.RedColor]);

        board.UseMove().Rest();

        Assert.Equal([after], board.Rows());
        // Only growth over the red sweet also counts towards the red goal; growth into the empty
        // square or over B counts just as growth.
        var hasGrown = after == "jj";
        var hasCoveredRedSweet = hasGrown && row == "jr";
        Assert.Equal(hasGrown ? 1 : 0, board.Goals.Grown);
        Assert.Equal(hasCoveredRedSweet ? 1 : 0, board.Goals[Match3TargetItemEnum.RedColor]);
    }

    [Fact]
    public void Jelly_never_grows_onto_a_belt()
    {
        // Three exchanges leave the sweets swapped, which also proves that the belts ran. An even
        // number would end in the starting order.
        var board = new TestBoard(["jrb"], spawns: false, legend: Legend, ground: [" ><"]);

        // With each move, the two belts exchange their sweets.
        board.UseMove().Rest().UseMove().Rest().UseMove().Rest();

        Assert.Equal(["jbr"], board.Rows());
    }

    [Fact]
    public void A_move_that_destroys_a_jelly_lets_no_other_grow()
    {
        var board = new TestBoard(["jrj"], spawns: false, legend: Legend);
        var fall = board.Level.Running.AsignAnimation("a long fall");

        // The right jelly is destroyed before the token is released, so this move brings no growth
        // and the left jelly has to wait for the next one.
        board.UseMove().Hit(2, 0).Level.Clock.Advance(1);
        fall.Release();
        board.Rest();
        Assert.Equal(["jr_"], board.Rows());
        board.UseMove().Rest();

        Assert.Equal(["jj_"], board.Rows());
    }

    [Fact]
    public void If_the_next_move_comes_before_the_board_rests_jelly_grows_at_once_and_then_again()
    {
        var board = new TestBoard(["jrb"], spawns: false, legend: Legend);
        var fall = board.Level.Running.AsignAnimation("a long fall");

        board.UseMove();
        Assert.Equal(["jrb"], board.Rows());
        // The second move makes the growth still due from the first at once, while its own waits
        // for the rest.
        board.UseMove();
        Assert.Equal(["jjb"], board.Rows());
        fall.Release();
        board.Rest();

        Assert.Equal(["jjj"], board.Rows());
    }
}
