/*
 * Plays on small boards drawn as text and checks what is left once they come to rest. A typical
 * test builds a TestBoard, starts something with a swap, a hit or a direct call to gravity, and
 * then calls Rest, which advances the clock in steps of 0.05 s until the level is settled. Time
 * stands still between such calls, so two actions in a row begin at the same moment. With spawns
 * off, no new sweets fall in and the final rows can be written out. The last two tests use seeded
 * random boards and check repeatability and rest instead.
 */
using Dornapel.Game.Board;
using Dornapel.Platform.Chance;
using static Dornapel.Game.Board.MyBoardItemSquarePosition;

namespace Dornapel.Tests.Board;

/// <summary>Squares are given as (column, row). Row 0 is the lowest. <see cref="TestBoard"/> explains the letters.</summary>
public class PlayTests
{
    [Fact]
    public void Three_in_a_row_disappear_and_the_sweets_above_fall()
    {
        var board = new TestBoard(
        [
            "ygp",
            "gyg",
            "rgr",
            "brb",
        ], spawns: false);

        // The green sweet at (1, 1) changes places with the yellow one above it, so row 2 becomes
        // g g g. When it is cleared, the top row falls by one.
        board.Swap(1, 1, Up).Rest();

        Assert.Equal(["___", "ygp", "ryr", "brb"], board.Rows());
    }

    [Fact]
    public void A_swap_without_a_match_goes_back()
    {
        string[] rows = ["ygp", "gyr", "rgb"];
        var board = new TestBoard(rows, spawns: false);

        // Red and green change places, which leaves only two green sweets together in column 0,
        // one short of a match.
        board.Swap(0, 0, Right).Rest();

        Assert.Equal(rows, board.Rows());
    }

    [Fact]
    public void Two_swaps_at_once_make_a_match_together()
    {
        var board = new TestBoard(["ybyy", "gbrp", "brpr"], spawns: false);

        // The first swap matches three yellow sweets. Only both together match three blue ones.
        board.Swap(1, 2, Left).Level.Clock.Advance(0.01);
        // Row 2 is now b y y y and column 0 is b b b, so both matches are cleared. The green sweet
        // left at (1, 1) ends at (0, 0), one column over and one row down.
        board.Swap(1, 1, Left).Rest();

        Assert.Equal(["____", "__rp", "grpr"], board.Rows());
    }

    [Theory]
    [InlineData('y')]
    [InlineData('f')]
    public void A_piece_that_could_not_be_swapped_still_falls(char piece)
    {
        var board = new TestBoard([$"{piece}#", "g_"], spawns: false, legend: "f FlyBalloon1", goals: [Match3TargetItemEnum.Balloon]);

        // The neighbour is a box, so the swap is refused. There is no Rest before the next line,
        // so the support below is destroyed just as the refused swap begins.
        board.Swap(0, 1, Right);
        DestroyPiece(board, 0, 0);

        Assert.Equal(["_#", $"{piece}_"], board.Rest().Rows());
    }

    [Fact]
    public void A_refused_swap_does_not_move_a_balloon_that_rests_over_a_gap()
    {
        string[] rows = ["fy", "_g"];
        var board = new TestBoard(rows, spawns: false, legend: "f FlyBalloon1", goals: [Match3TargetItemEnum.Balloon]);

        // The same board serves for all directions, so a swap that shifted anything would also
        // spoil the later checks. Left from (1, 0) aims at the gap under the balloon.
        foreach (var direction in FourNeighbours)
        {
            Assert.Equal(rows, board.Swap(0, 1, direction).Rest().Rows());
            Assert.Equal(rows, board.Swap(1, 0, direction).Rest().Rows());
        }
    }

    [Fact]
    public void A_falling_balloon_waits_above_a_refused_swap_and_then_falls_on()
    {
        var board = new TestBoard(["f#", "f#", "_y"], spawns: false, legend: "f FlyBalloon1", goals: [Match3TargetItemEnum.Balloon]);

        board.Swap(1, 0, Left);
        DestroyPiece(board, 0, 1);

        // The upper balloon falls two squares, from (0, 2) to (0, 0). Once it is falling, the gap
        // does not hold it up, unlike a balloon that already rests over one.
        Assert.Equal(["_#", "_#", "fy"], board.Rest().Rows());
    }

    [Theory]
    [InlineData("yybyy/rgyrg", 2, 1, "__*__/rgbrg")]
    [InlineData("yybyo/rgyrg", 2, 1, "__I_o/rgbrg")]
    [InlineData("byg/ybo/yyr", 1, 2, "__g/_bo/bPr")]
    public void Larger_matches_make_special_sweets(string rows, int column, int row, string expected)
    {
        var board = new TestBoard(rows.Split('/'), spawns: false);

        // Five in a row give a rainbow and four in a row a vertical rocket. In the third case the
        // yellow sweet moves down to (1, 1) and completes a square of four. The propeller appears
        // there and then falls to (1, 0).
        board.Swap(column, row, Down).Rest();

        Assert.Equal(expected, string.Join('/', board.Rows()));
    }

    [Fact]
    public void Sweets_slide_sideways_under_a_roof_of_boxes()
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

        // One square stays empty, because there are only boxes above it.
        Assert.Single(string.Concat(board.Rows()), '_');
        // A sweet could enter (3, 1) only from above or diagonally from (2, 2), and both of those
        // squares still hold boxes. The opening at (1, 2) is too far away.
        Assert.True(board.Level.Board[3, 1].IsEmpty);
    }

    [Fact]
    public void A_frozen_sweet_that_turns_into_a_special_one_counts_for_its_goal()
    {
        // RedColor must be listed as a goal, because TallyGoals.CreateTween counts a kind only
        // while its goal is open.
        var board = new TestBoard(
            ["__i_", "____", "rr_r"], spawns: false, legend: "i IceObstacleLayer1 RedColor", goals: [Match3TargetItemEnum.RedColor]);

        board.Level.Gravity.FindSquareGravity(new MyBoardItemSquarePosition(2, 2));

        Assert.Equal(["____", "____", "__I_"], board.Rest().Rows());
        // Four red sweets were matched, and the frozen one counts although its square now holds
        // the rocket.
        Assert.Equal(4, board.Goals[Match3TargetItemEnum.RedColor]);
    }

    [Fact]
    public void Frozen_sweets_that_a_match_only_thaws_can_match_again()
    {
        var board = new TestBoard(["__i", "r_i", "yri"], spawns: false, legend: "i IceObstacleLayer1 RedColor");

        // The red sweet moves to (0, 0), and row 0 and column 2 together form an L of five. The
        // bomb stays at (0, 0), and the yellow sweet, now above it, slides to (1, 0).
        board.Swap(0, 1, Down).Rest();

        // Five red sweets make the bomb. Three of them only lose their ice, and then match again.
        Assert.Equal(["___", "___", "By_"], board.Rows());
    }

    [Fact]
    public void Sweets_that_land_while_gravity_is_off_match_afterwards()
    {
        var board = new TestBoard(["b__", "___", "_bb"], spawns: false);
        var gravity = board.Level.Gravity;

        gravity.FindSquareGravity(new MyBoardItemSquarePosition(0, 2));
        // The fall was started first, so the sweet is already on its way when gravity goes off. It
        // still lands, but the three blue sweets stay unmatched while the hold lasts.
        var hold = gravity.DeActiveGravity("test");
        Assert.Equal(["___", "___", "bbb"], board.Rest().Rows());
        gravity.ActivateGravity(hold);

        Assert.Equal(["___", "___", "___"], board.Rest().Rows());
    }

    [Fact]
    public void Sweets_that_land_on_a_locked_square_match_when_it_is_unlocked()
    {
        var board = new TestBoard(["y__", "_yy"], spawns: false);
        board.Level.Gravity.FindSquareGravity(new MyBoardItemSquarePosition(0, 1));
        // Locked after the fall has begun, so the sweet arrives on a square that is already
        // locked.
        var hold = board.Level.Board.LockSquare(new(0, 0), "Rocket");
        board.Rest();
        hold.Release();
        board.Level.Gravity.FindSquareGravity(new MyBoardItemSquarePosition(0, 0));
        Assert.Equal(["___", "___"], board.Rest().Rows());
    }

    [Fact]
    public void A_cup_that_thaws_on_an_exit_leaves()
    {
        var board = new TestBoard(
            ["i", "_"], spawns: false, exits: "0,0", legend: "i IceObstacleLayer1 BlueCup", goals: [Match3TargetItemEnum.BlueCup]);
        board.Level.Gravity.FindSquareGravity(new MyBoardItemSquarePosition(0, 1));
        // The cup has reached the exit, but its ice keeps it on the board.
        Assert.Equal(["_", "i"], board.Rest().Rows());

        board.Hit(0, 0);

        Assert.Equal(["_", "_"], board.Rest().Rows());
        Assert.Equal(1, board.Goals[Match3TargetItemEnum.BlueCup]);
    }

    [Theory]
    [InlineData("*y", true)]
    [InlineData("*c", false)]
    public void A_rainbow_is_hinted_only_with_a_sweet_that_it_can_be_swapped_with(string row, bool isHinted) =>
        Assert.Equal(isHinted, new TestBoard([row], spawns: false).Level.Search.SearchAllComboHints().Count > 0);

    /// <summary>
    /// The sweet need not be next to the rainbow: in the first row an empty square lies between
    /// them.
    /// </summary>
    [Theory]
    [InlineData("*_y", true)]
    [InlineData("*_#", false)]
    public void A_rainbow_is_a_move_only_while_there_are_sweets_to_take(string row, bool isMove) =>
        Assert.Equal(isMove, new TestBoard([row], spawns: false).Level.Search.IsAnyPosibilityMovesLeft);

    [Fact]
    public void A_reshuffle_brings_a_special_sweet_where_ropes_prevent_every_swap()
    {
        // Ropes on the left and upper edge of every square close all edges between neighbours, so
        // no swap is possible anywhere.
        var board = new TestBoard(["rrgg", "ggrr", "rrgg"], spawns: false, legend: "x RopeLeft RopeUp", ground: ["xxxx", "xxxx", "xxxx"]);

        board.Level.Clock.Advance(30);

        Assert.Single(board.Level.Search.CheckAllPowerUpHints());
    }

    [Fact]
    public void A_sweet_that_freezes_during_a_reshuffle_still_reaches_its_square()
    {
        var board = new TestBoard(["bgy"], spawns: false);
        board.Level.Shuffle.ShuffleItem(force: true);
        board.Level.Clock.Advance(0.8);
        // The ice arrives while the reshuffle is still moving the sweets, and must not stop the
        // motion halfway.
        board.Level.Obstacles.CreateObstacleItem(board.Level.Board[0, 0], ObstacleItemType.IceObstacleLayer2);
        board.Rest();
        Assert.Equal((0, 0), board.Level.Board[0, 0].Container!.Motion!.At(board.Level.Clock.Now));
    }

    [Theory]
    [InlineData(1)]
    [InlineData(30)]
    public void The_same_moves_give_the_same_board_at_any_frame_rate(int framesPerSecond)
    {
        Assert.Equal(Play(144), Play(framesPerSecond));

        static int Play(int framesPerSecond)
        {
            const double secondsPerMove = 0.7;
            var board = new TestBoard(["?????????", "???###???", "?????????", "??? ? ???", "?????????", "?????????"], seed: 5);
            var clock = board.Level.Clock;
            for (var move = 1; move <= 100; move++)
            {
                // A new generator with the same seed for each move makes the choice of hint depend
                // on the board alone. Without a hint no swap is made, but the time still passes.
                if (board.Level.Search.CheckSwapHint(new(seed: 1)) is { } hint)
                    board.Swap(hint.PrimaryPosition.SquareCol, hint.PrimaryPosition.SquareRow, hint.TargetPosition - hint.PrimaryPosition);
                // The end is computed from the move number, and the last step is cut to meet it
                // exactly. So swaps happen at the same times at any rate: at 1 frame per second,
                // one step of 0.7 s replaces many short ones.
                var end = move * secondsPerMove;
                while (clock.Now < end) clock.AdvanceTo(Math.Min(clock.Now + 1.0 / framesPerSecond, end));
            }
            return board.Rest().Level.Board.Fingerprint();
        }
    }

    [Fact]
    public void Random_play_always_comes_to_rest()
    {
        const string letters = " ####???????????????????????????"; // one hole, four boxes, and random sweets
        for (ulong seed = 0; seed < 100; seed++)
        {
            var dice = new Dice(seed);
            var rows = new string[9];
            for (var row = 0; row < 9; row++)
                rows[row] = string.Concat(Enumerable.Range(0, 9).Select(_ => letters[dice.Next(letters.Length)]));
            var board = new TestBoard(rows, seed);
            for (var move = 0; move < 100; move++)
            {
                // The square and direction are not checked first, so swaps that hit holes, boxes
                // or the edge of the board are tried too.
                board.Swap(dice.Next(9), dice.Next(9), dice.Pick(FourNeighbours));
                board.Level.Clock.Advance(dice.Next() * 0.4);
                // Resting only after every fifth move lets swaps overlap with falls and matches
                // that are still running.
                if (move % 5 == 0) board.Rest();
            }
            board.Rest();
            // Rest only waits until the level is settled. This also looks for forgotten locks,
            // unfilled squares and leftover matches, and names the seed so that a failure can be
            // repeated.
            board.AssertAtRest($"seed {seed}");
        }
    }

    /// <summary>Destroys the piece on a square. Then the one above it falls.</summary>
    private static void DestroyPiece(TestBoard board, int column, int row)
    {
        var square = board.Level.Board[column, row];
        // Gravity is asked from the nearEnd callback, when the piece is almost gone, so callers
        // must let time pass with Rest before they read the rows.
        board.Level.Drops.RemoveDropCandy(square, "Destroy", nearEnd: () => board.Level.Gravity.FindSquareGravity(square));
    }
}
