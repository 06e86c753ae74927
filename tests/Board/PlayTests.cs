using Dornapel.Platform.Chance;
using static Dornapel.Game.Board.MyBoardItemSquarePosition;

namespace Dornapel.Tests.Board;

public class PlayTests
{
    [Fact]
    public void Three_in_a_row_go_and_what_stands_above_falls()
    {
        var board = new TestBoard(
        [
            "ygp",
            "gyg",
            "rgr",
            "brb",
        ], spawns: false);

        board.Swap(1, 1, Up).Rest();

        Assert.Equal(["___", "ygp", "ryr", "brb"], board.Rows());
    }

    [Fact]
    public void A_swap_without_a_match_goes_back()
    {
        string[] rows = ["ygp", "gyr", "rgb"];
        var board = new TestBoard(rows, spawns: false);

        board.Swap(0, 0, Right).Rest();

        Assert.Equal(rows, board.Rows());
    }

    [Theory]
    [InlineData("yybyy/rgyrg", 2, 1, "__*__/rgbrg")]
    [InlineData("yybyo/rgyrg", 2, 1, "__I_o/rgbrg")]
    [InlineData("byg/ybo/yyr", 1, 2, "__g/_bo/bPr")]
    public void Larger_matches_make_special_sweets(string rows, int column, int row, string expected)
    {
        var board = new TestBoard(rows.Split('/'), spawns: false);

        board.Swap(column, row, Down).Rest();

        Assert.Equal(expected, string.Join('/', board.Rows()));
    }

    [Fact]
    public void Columns_slide_under_a_roof_and_fill_up()
    {
        var board = new TestBoard(
        [
            "????",
            "####",
            "____",
            "____",
        ]);
        board.Level.Obstacles.RemoveObstacle(board.Level.Board[1, 2]);
        board.Rest();

        // Only a box could have let something into the last square.
        Assert.Single(string.Concat(board.Rows()), '_');
        Assert.Equal('_', board.Rows()[2][3]);
    }

    [Fact]
    public void Random_play_always_comes_to_rest()
    {
        for (ulong seed = 0; seed < 40; seed++)
        {
            var chance = new Dice(seed);
            var rows = Enumerable.Range(0, 9).Select(_ => string.Concat(Enumerable.Range(0, 9).Select(_ => " ####????????????????????????????"[chance.Next(32)]))).ToArray();
            var board = new TestBoard(rows, seed);
            for (var move = 0; move < 50; move++)
            {
                board.Swap(chance.Next(9), chance.Next(9), chance.Pick(FourNeighbours));
                board.Level.Clock.Advance(chance.Next() * 0.4);
                if (move % 5 == 0) board.Rest();
            }
            board.Rest();
            board.AssertAtRest($"seed {seed}");
        }
    }
}
