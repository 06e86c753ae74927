/*
 * Plays rockets, bombs, propellers and rainbows on small boards, alone, in pairs and in great
 * numbers. Some tests fill boards at random and only ask that everything comes to rest. The others
 * give exact rows and compare the squares, goals or times that follow from one tap or swap.
 * Effects run on the level's clock, so nothing happens until a test advances it or calls Rest.
 */
using Dornapel.Game.Board;
using Dornapel.Game.PowerUps;
using Dornapel.Platform.Chance;
using Dornapel.Tests.Board;
using static Dornapel.Game.Board.MyBoardItemSquarePosition;

namespace Dornapel.Tests.PowerUps;

public class PowerUpPlayTests
{
    private const int Size = 9;

    [Fact]
    public void Boards_full_of_special_sweets_come_to_rest()
    {
        // The seed sets the rows, the moves and the board's own chance, so a failure can be
        // repeated from the seed in its message.
        for (ulong seed = 0; seed < 40; seed++)
        {
            var chance = new Dice(seed);
            // Of the 21 characters, 11 are special sweets, so about every second square holds one.
            var board = new TestBoard(Fill(" ##???????BB--IIPPP**", chance), seed);
            SetDoublePropellers(board, seed % 2 == 0);
            for (var move = 0; move < 30; move++)
            {
                var column = chance.Next(Size);
                var row = chance.Next(Size);
                if (chance.Next(2) == 0) board.Tap(column, row);
                else board.Swap(column, row, chance.Pick(FourNeighbours));
                // The pause is short, so the next move often comes while earlier effects are still
                // running. After every fifth move the board may rest, so that moves on a quiet
                // board are tried as well.
                board.Level.Clock.Advance(chance.Next() * 0.4);
                if (move % 5 == 0) board.Rest();
            }
            board.Rest();
            board.AssertAtRest($"seed {seed}");
            Assert.Empty(board.Warnings);
        }
    }

    [Fact]
    public void A_board_comes_to_rest_after_all_its_special_sweets_go_off_at_once()
    {
        for (ulong seed = 0; seed < 10; seed++)
        {
            var chance = new Dice(seed);
            var board = new TestBoard(Fill("BB--IIPP*", chance), seed);
            // No time passes between the calls, so all effects begin at the same moment and meet
            // each other.
            foreach (var square in board.Level.Board) board.Level.PowerUps.UsePowerBoost(square.Pos);
            board.Rest();
            board.AssertAtRest($"seed {seed}");
        }
    }

    [Fact]
    public void Overlapping_rainbows_leave_nothing_disabled()
    {
        var board = new TestBoard(["bgypor", "I*g*p*", "gypbrb"]);
        board.Tap(0, 1);
        // The rocket has just been tapped when the first rainbow, in column 1, is swapped with the
        // green sweet beside it.
        board.Swap(1, 1, Right);
        board.Level.Clock.Advance(0.2);
        Assert.True(board.Level.InputLocks.Any);
        foreach (var column in (int[])[3, 5])
        {
            // Each further rainbow starts 0.2 seconds after the one before, which is still at
            // work. The input must stay locked throughout, and the end of one rainbow must not
            // leave anything of another disabled.
            board.Level.PowerUps.UsePowerBoost(new(column, 1));
            board.Level.Clock.Advance(0.2);
            Assert.True(board.Level.InputLocks.Any);
        }
        board.Rest();
        board.AssertAtRest("after three rainbows");
    }

    [Fact]
    public void The_wave_of_two_rainbows_starts_where_the_moved_one_came_from()
    {
        var board = new TestBoard(["###**###"], spawns: false);
        // The rainbow moves from square 3 to square 4. From 3, square 0 is three steps away and
        // square 7 four. A wave from square 4 would reach them in the opposite order.
        board.Swap(3, 0, Right);
        // The wave starts at square 3, so it reaches square 0 before square 7.
        for (var frame = 0; frame < 600 && board.Level.Board[new(0, 0)].HasObstacleItem; frame++) board.Level.Clock.Advance(1.0 / 60);
        // The loop stops at the first frame in which the box on square 0 is gone. If that doesn't
        // happen within 600 frames, or ten seconds, this check fails.
        Assert.False(board.Level.Board[new(0, 0)].HasObstacleItem);
        Assert.True(board.Level.Board[new(7, 0)].HasObstacleItem);
    }

    [Theory]
    [InlineData("P", "0, 0.25")]
    [InlineData("PI", "0, 0")]
    [InlineData("BP", "0, 0")]
    [InlineData("PP", "0, 0.15, 0.3, 0.45, 0.6")]
    public void The_flying_whisk_adds_propellers(string specials, string takeOffs)
    {
        // The middle row is filled up to six squares, so "PI" gives "gPIppp". The capital P is a
        // propeller, the small p an ordinary sweet.
        var board = new TestBoard(["bgypor", $"g{specials}".PadRight(6, 'p'), "ypobrg"]);
        SetDoublePropellers(board, isDoubled: true);
        var times = new List<double>();
        board.Level.Events.ClipStarted += (_, playing) =>
        {
            if (playing.Clip.Name == "Propeller/InAir") times.Add(playing.StartedAt);
        };
        // A single special sweet is tapped. Of a pair, the left one is moved onto the right one.
        if (specials.Length == 1) board.Tap(1, 1);
        else board.Swap(1, 1, Right);
        board.Rest();
        Assert.Equal(takeOffs, string.Join(", ", times.Select(time => Math.Round(time - times[0], 3))));
    }

    // The first of the pair is moved onto the second. Rockets and rainbows pull equally on both sides, bombs towards the second square.
    [Theory]
    [InlineData("y-Ip", "0.3, -0.3")]
    [InlineData("p/I/-/y", "0.3, -0.3")]
    [InlineData("y**p", "0.3, -0.3")]
    [InlineData("p/*/*/y", "0.3, -0.3")]
    [InlineData("yBBp", "0.21, -0.5")]
    [InlineData("yBIp", "0.21, -0.5")]
    public void Merging_sweets_pull_the_sweets_on_both_sides(string rows, string expected)
    {
        var board = new TestBoard(rows.Split('/'), spawns: false);
        var step = board.Level.Board.Width > 1 ? Right : Up;
        // The step is also the position of the first of the pair: 1, 0 in a row and 0, 1 in a
        // column, where rows count from the bottom.
        board.Swap(step.SquareCol, step.SquareRow, step);
        var pulls = new HashSet<PushMotion>();
        for (var frame = 0; frame < 60; frame++)
        {
            board.Level.Clock.Advance(1.0 / 60);
            // A pull lasts for several frames. The set keeps it once, however often it is seen.
            pulls.UnionWith(board.Level.Board.Select(square => square.Container?.Motion).OfType<PushMotion>());
        }
        // Only one of the two axes changes, so the sum is the signed distance. A positive one
        // leads right or up, so 0.3 and -0.3 mean that both outer sweets move towards the pair.
        var distances = pulls.OrderBy(pull => pull.From).Select(pull => pull.To.X + pull.To.Y - pull.From.X - pull.From.Y);
        Assert.Equal(expected, string.Join(", ", distances.Select(distance => Math.Round(distance, 2))));
    }

    [Theory]
    // Swapped with a red sweet
    [InlineData("r*bb/gybr/bgyr", "__bb/gyb_/bgy_")]
    // Swapped with a bomb: the blue sweet explodes as a bomb, but the swapped bomb doesn't
    [InlineData("B*#####/#######/#######/#######/######b", "__#####/#######/#####__/####___/####___")]
    public void A_rainbow_removes_the_colour_that_it_is_swapped_with(string rows, string expected)
    {
        var board = new TestBoard(rows.Split('/'), spawns: false);
        board.Level.Gravity.DeActiveGravity("test");
        board.Level.Clock.Advance(1);
        // The swap is made in the top row, which is the last one when counting from the bottom.
        board.Swap(column: 1, row: board.Level.Board.Height - 1, Left).Rest();
        Assert.Equal(expected, string.Join('/', board.Rows()));
    }

    [Fact]
    public void A_rainbow_with_nothing_to_remove_stays_and_does_not_count()
    {
        var board = new TestBoard(["##", "*#"]);
        // The goal is open for rainbows, so a rainbow that was used up would appear in the counts.
        var goals = new OpenGoals(Match3TargetItemEnum.MultiColorBooster);
        board.Level.Goals = goals;
        board.Tap(0, 0).Rest();
        Assert.Equal(["##", "*#"], board.Rows());
        Assert.Empty(goals.Counts);
    }

    [Theory]
    [InlineData(1, 1)] // the rocket is moved onto the rainbow
    [InlineData(2, -1)] // the rainbow is moved onto the rocket
    public void A_rainbow_with_nothing_to_remove_ends_where_the_swap_began_and_its_partner_fires_on_the_other_square(int column, int step)
    {
        var board = new TestBoard(["####", "#I*#", "####"], spawns: false);
        board.Level.Gravity.DeActiveGravity("test");
        board.Level.Clock.Advance(1);
        board.Swap(column, 1, Right * step).Rest();

        // The rainbow is where the swap began, and the rocket has broken the box below the other square.
        Assert.Equal(DropItemType.MultiColorBooster, board.Level.Board[column, 1].Drop?.Type);
        // The box below the rainbow is the counter-check: the rocket must not have fired from the
        // square where the swap began.
        Assert.True(board.Level.Board[column, 0].HasObstacleItem);
        Assert.False(board.Level.Board[column + step, 0].HasObstacleItem);
    }

    [Fact]
    public void A_rainbow_swapped_with_a_bomb_takes_a_goal_colour_if_there_are_only_goal_colours()
    {
        // The board has no red sweets. With two goals for its two colours, the rainbow wouldn't even look for other colours.
        Match3TargetItemEnum[] goals = [Match3TargetItemEnum.BlueColor, Match3TargetItemEnum.GreenColor, Match3TargetItemEnum.RedColor];
        var board = new TestBoard(["bgb", "gbg", "B*b"], spawns: false, goals: goals);
        board.Swap(0, 0, Right).Rest();
        // Either colour may be chosen, so only the sum is checked. It would be 0 if the rainbow
        // had taken the missing red or nothing at all.
        Assert.True(board.Goals[Match3TargetItemEnum.BlueColor] + board.Goals[Match3TargetItemEnum.GreenColor] > 0);
    }

    [Fact]
    public void A_rocket_stops_at_a_melon()
    {
        var board = new TestBoard(["bg_I_-pyo"], spawns: false);
        foreach (var column in (int[])[2, 4])
            board.Level.Obstacles.CreateObstacleItemModel(board.Level.Board[column, 0], ObstacleItemType.WaterMelon3);
        board.Level.Clock.Advance(1);
        board.Tap(5, 0).Rest();
        // To the right the rocket clears the squares up to the edge. To the left it takes one
        // layer off the melon on square 4 and ends there, so the other rocket on square 3 is not
        // set off.
        Assert.Equal("bg#I#____", board.Rows()[0]);
        Assert.Equal(ObstacleItemType.WaterMelon2, board.Level.Board[4, 0].PriorObstacle!.Type);
    }

    /// <summary>Chooses whether the player has brought the flying whisk.</summary>
    private static void SetDoublePropellers(TestBoard board, bool isDoubled) =>
        ((MyPowerBoostHandler)board.Level.PowerUps).PropellerConsumer.IsDoubled = isDoubled;

    /// <summary>Returns random rows for a <see cref="TestBoard"/>. The more often a letter is given, the more likely it is.</summary>
    private static string[] Fill(string letters, Dice chance) =>
    [
        .. Enumerable.Range(0, Size)
            .Select(_ => string.Concat(Enumerable.Range(0, Size).Select(_ => letters[chance.Next(letters.Length)]))),
    ];
}
