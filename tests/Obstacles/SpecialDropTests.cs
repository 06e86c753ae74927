/*
 * Plays short scenes with the drops that don't behave like plain sweets, and compares the rows,
 * goal counts or started clips afterwards. Single rules are tried on a TestBoard, while tests that
 * depend on a level's own goals, blocks or spawn points read a level from JSON and run it in
 * MyCandyLevelMaster. Rows are listed from top to bottom, but row 0 of a position is the lowest.
 * Rest plays until the board has settled, and advancing the clock instead stops earlier, to look
 * at a state in between.
 */
using Dornapel.Game.Board;
using Dornapel.Game.Levels;
using Dornapel.Game.Play;
using Dornapel.Platform.Logging;
using Dornapel.Tests.Board;
using static Dornapel.Game.Board.MyBoardItemSquarePosition;
using Goal = Dornapel.Game.Board.Match3TargetItemEnum;

namespace Dornapel.Tests.Obstacles;

/// <summary>Balloons, boomerangs and guests. Guests, such as cups and penguins, fall like sweets but never match.</summary>
public class SpecialDropTests
{
    /// <summary>The number of a balloon or boomerang is its colour: 1 is blue, 3 yellow, 4 purple and 6 red.</summary>
    private const string Legend = "1 FlyBalloon1, 6 FlyBalloon6, t LeafAndTeddy, n Penguin, f PinkFruit";

    [Theory]
    [InlineData('c', Goal.BlueCup)]
    [InlineData('n', Goal.Penguin)]
    [InlineData('t', Goal.LeafAndTeddy)]
    public void Guests_fall_to_the_exit_and_leave(char guest, Goal goal)
    {
        var board = new TestBoard([$"{guest}", "y", "y", "g", "y"], spawns: false, exits: "0,1", legend: Legend, goals: [goal]);
        // The swap brings the green sweet to the bottom and lines up three yellow ones in rows 1
        // to 3. They disappear, and the guest falls from row 4 to the exit at (0, 1), just above
        // the green sweet.
        board.Swap(0, 0, Up).Rest();
        Assert.Equal(1, board.Goals[goal]);
        Assert.Equal(["_", "_", "_", "_", "g"], board.Rows());
    }

    [Theory]
    [InlineData('c', "BlueCup/Land")]
    [InlineData('n', "Penguin/Land")]
    public void Guests_that_slide_aside_play_their_usual_landing(char guest, string landing)
    {
        var board = new TestBoard([$"{guest}#", "g_"], spawns: false, legend: Legend);
        var clips = new List<string>();
        board.Level.Events.ClipStarted += (_, playing) => clips.Add(playing.Clip.Name);
        // Nothing has changed on this board, so the guest's square is checked for gravity by hand.
        // The guest then slides diagonally into the empty square under the box.
        board.Level.Gravity.FindSquareGravity(new MyBoardItemSquarePosition(0, 1));
        board.Rest();
        Assert.Equal(["_#", $"g{guest}"], board.Rows());
        Assert.Contains(landing, clips);
    }

    [Fact]
    public void Guests_never_match()
    {
        string[] rows = ["ccnc", "nntn", "ttft", "ffcf"];
        var board = new TestBoard(rows, spawns: false, legend: Legend);
        // The first swap would line up three cups in the top row, and the second three "t" in row
        // 1. With sweets both would match, but here both are undone.
        board.Swap(2, 3, Right).Swap(2, 1, Right).Rest();
        Assert.Equal(rows, board.Rows());
    }

    [Fact]
    public void Balloons_rise_one_square_per_move_and_escape_on_reaching_the_top()
    {
        var board = new TestBoard(["g6", "yr", "1b"], spawns: false, legend: Legend, goals: [Goal.Balloon]);
        // The red balloon is already in the top row, so the first move lets it go. The blue one
        // changes places with "y" now and with "g" on the next move, and then escapes too.
        board.UseMove().Rest();
        Assert.Equal(["g_", "1r", "yb"], board.Rows());
        board.UseMove().Rest();
        // Two balloons have escaped by now, and neither counts as collected.
        Assert.Equal(0, board.Goals[Goal.Balloon]);
        Assert.Equal(["__", "gr", "yb"], board.Rows());
    }

    [Fact]
    public void Balloons_rise_with_each_move_even_on_a_busy_board()
    {
        var board = new TestBoard(["g", "y", "b", "r", "1"], spawns: false, legend: Legend, goals: [Goal.Balloon]);
        // Until it is disposed, this animation keeps the board from coming to rest.
        using (board.Level.Running.AsignAnimation("test"))
        {
            // After the first move, the balloon waits until the board is at rest. After the second, it rises at once.
            board.UseMove().Level.Clock.Advance(1);
            Assert.Equal(["g", "y", "b", "r", "1"], board.Rows());
            board.UseMove().Level.Clock.Advance(1);
            Assert.Equal(["g", "y", "b", "1", "r"], board.Rows());
        }
        // The second rise follows once the board can rest, so the two moves add up to two squares,
        // from row 0 to row 2.
        Assert.Equal(["g", "y", "1", "b", "r"], board.Rest().Rows());
    }

    [Fact]
    public void A_balloon_floats_up_through_empty_squares()
    {
        var board = new TestBoard(["_", "_", "1", "g"], spawns: false, legend: Legend, goals: [Goal.Balloon]);
        Assert.Equal(["_", "1", "_", "g"], board.UseMove().Rest().Rows());
        Assert.Equal(["_", "_", "_", "g"], board.UseMove().Rest().Rows());
    }

    [Fact]
    public void The_player_can_swap_a_sweet_up_into_the_empty_square_under_a_balloon()
    {
        var board = new TestBoard(["b1b", "r_r", "grg"], spawns: false, legend: Legend, goals: [Goal.Balloon]);
        board.Swap(1, 0, Up).Rest();
        // The red sweets match only if the lower one has moved up between the other two.
        Assert.DoesNotContain('r', string.Concat(board.Rows()));
    }

    [Fact]
    public void A_sweet_pushed_down_by_a_floating_balloon_keeps_falling()
    {
        var board = new TestBoard(["_", "_", "_", "1"], spawns: false, legend: Legend, goals: [Goal.Balloon]);
        board.UseMove().Rest();
        // The first move took the balloon to row 1, and the green sweet is placed right above it.
        // The next move exchanges the two, which leaves the sweet in row 1 over an empty square,
        // so it has to fall once more.
        board.Level.Drops.CreateDropCandy(board.Level.Board[0, 2], DropItemType.GreenColor, isStable: true);
        Assert.Equal("g", board.UseMove().Rest().Rows()[^1]);
    }

    [Fact]
    public void No_balloon_escapes_once_the_goal_has_enough()
    {
        var board = new TestBoard(["g", "1"], spawns: false, legend: Legend, goals: [Goal.Balloon]);
        board.UseMove().Level.Clock.Advance(0.3);
        // The goal closes after the balloon's move has begun. The balloon still reaches the top
        // row, but has to stay there.
        board.Goals.Close(Goal.Balloon);
        Assert.Equal(["1", "g"], board.Rest().Rows());
    }

    [Fact]
    public void Balloons_do_not_rise_when_only_a_collector_takes_them()
    {
        const string Text = """
            {
              "moves": 9, "goals": { "BlueColor": 9 }, "legend": { "1": "FlyBalloon1" },
              "blocks": { "C": { "SquareGroupBlockType": "CandyCollectorBlock", "targetType": "Balloon", "itemAmount": 3 } },
              "board": ["CCyy", "gbyg", "1gby"]
            }
            """;
        using var play = new MyCandyLevelMaster(
            LevelReader.Read("test", Text), seed: 1, clock: new(), clips: new([], Log.Silent), Log.Silent);
        play.InitMatch3LevelData();
        play.Moves.TriggerMove();
        play.Level.Clock.Advance(2);
        // The level has no goal for balloons, only a block that collects them, so the balloon is
        // still in its starting square two seconds after the move.
        Assert.Equal(DropItemType.FlyBalloon1, play.Level.Board[0, 0].Drop!.Type);
    }

    [Fact]
    public void A_boomerang_set_off_by_another_one_starts_fast()
    {
        var board = new TestBoard(["4gbgp", "3ypyg"], spawns: false, legend: "3 Boomerang3, 4 Boomerang4");
        var starts = new List<string>();
        board.Level.Events.ClipStarted += (item, playing) =>
        {
            // The filter accepts both "/Fly" and "/FlyFast", so the list shows which start each
            // boomerang used and in what order.
            if (playing.Clip.Name.Contains("/Fly")) starts.Add($"{item.Name} {playing.Clip.Name}");
        };
        // The swap puts two yellow sweets beside Boomerang3, whose match sends it off. Boomerang4
        // takes no part in the match and can only be set off by the other one.
        board.Swap(3, 0, Left).Rest();
        Assert.Equal("Boomerang3 */Fly, Boomerang4 */FlyFast", string.Join(", ", starts));
    }

    [Fact]
    public void A_boomerang_does_not_push_the_sweets_around_it()
    {
        var board = new TestBoard(["gbgpo", "3ypyg", "pogbo"], spawns: false, legend: "3 Boomerang3");
        board.Swap(3, 1, Left);
        // Sixty steps cover one second. The board is checked after each of them, since a push
        // would be over by the time it rests.
        for (var frame = 0; frame < 60; frame++)
        {
            board.Level.Clock.Advance(1.0 / 60);
            Assert.DoesNotContain(board.Level.Board, square => square.Container?.Motion is PushMotion);
        }
    }

    [Fact]
    public void A_matched_boomerang_hits_something_that_a_goal_needs()
    {
        var board = new TestBoard(["3ypy#"], spawns: false, legend: "3 Boomerang3", goals: [Goal.Boomerang, Goal.SimpleBox]);
        // The match is in columns 0 to 2, so it doesn't touch the box in column 4. The box is gone
        // afterwards because the boomerang chose it over the purple sweet, which no goal needs.
        board.Swap(2, 0, Right).Rest();
        Assert.Equal(["___p_"], board.Rows());
        Assert.Equal(1, board.Goals[Goal.Boomerang]);
    }

    [Fact]
    public void Marked_sweets_turn_into_balloons_while_a_goal_needs_balloons()
    {
        const string Text = """
            {
              "moves": 9, "goals": { "Balloon": 1 }, "legend": { "x": "RedColor balloonSpawnPoint" },
              "board": ["gbyy", "ygxb", "bygg"]
            }
            """;
        using var play = new MyCandyLevelMaster(
            LevelReader.Read("test", Text), seed: 1, clock: new(), clips: new([], Log.Silent), Log.Silent);
        play.InitMatch3LevelData();
        play.Moves.TriggerMove();
        play.Level.Clock.Advance(1);
        // The marked red sweet becomes FlyBalloon6, the balloon of its own colour.
        Assert.Equal(DropItemType.FlyBalloon6, play.Level.Board[2, 1].Drop!.Type);
    }
}
