/*
 * Checks that the robots finish levels, repeat their plays, follow lessons, save special sweets
 * and stop when they should. Some tests run whole plays through LevelSimulator. Others attach a
 * Match3AIAutoPlayer to a MyCandyLevelMaster and move its clock by hand, so that they can look at
 * the state in between. A play must be started or initialised before a robot acts on it. Fixed
 * seeds keep the results the same from run to run.
 */
using Dornapel.Game.DevTools.Analysis;
using Dornapel.Game.DevTools.Robots;
using Dornapel.Game.Levels;
using Dornapel.Game.Play;
using Dornapel.Platform.Chance;
using Dornapel.Platform.Clips;
using Dornapel.Platform.Logging;
using Dornapel.Platform.Time;
using Dornapel.Tests.Board;

namespace Dornapel.Tests.DevTools;

public class RobotTests
{
    /// <summary>
    /// Loaded once and shared by the plays of these tests, including those that run as parallel
    /// jobs.
    /// </summary>
    private static readonly ClipLibrary Clips = ClipLibrary.Load(new(TestBoard.Assets), Log.Silent);

    [Theory]
    [InlineData(AIAgentKind.Simple)]
    [InlineData(AIAgentKind.SemiProfessional)]
    [InlineData(AIAgentKind.Professional)]
    [InlineData(AIAgentKind.Aggressive)]
    public void A_robot_plays_to_the_end_and_repeats_itself_exactly(AIAgentKind agent)
    {
        foreach (var number in (int[])[3, 4, 5])
        {
            var file = Path.Combine(TestBoard.Assets, "levels", $"{number}.json");
            var settings = new MatchLevelCheckSettings(LevelReader.Read(file, File.ReadAllText(file)), number)
            {
                Agent = agent,
                AIautoPlayRepeatAmount = 8,
            };
            var manager = new LevelSimulator(Clips, Log.Silent);
            var plays = manager.StartLevelTest(settings, jobs: 4);
            // Stuck and any other result fail here, and the message gives the level and seed
            // needed to repeat the play.
            Assert.All(plays, play =>
                Assert.True(play.PlayResult is PlayResult.Won or PlayResult.Lost, $"level {number}, seed {play.Seed}: {play.Note}"));
            // One job must give the same plays in the same order as four, so the results can't
            // depend on how the work is divided.
            Assert.Equal(plays.Select(Describe), manager.StartLevelTest(settings, jobs: 1).Select(Describe));
        }

        // The fingerprint is included so that two plays with the same outcome but a different
        // course don't count as equal.
        static string Describe(Match3LevelCheckRunReport play) => $"seed {play.Seed}: {play} {play.Fingerprint}";
    }

    /// <summary>
    /// The second value is the time that each kind of robot takes to notice that the level is over.
    /// </summary>
    [Theory]
    [InlineData(AIAgentKind.Simple, 1)]
    [InlineData(AIAgentKind.SemiProfessional, 2)]
    [InlineData(AIAgentKind.Professional, 2)]
    [InlineData(AIAgentKind.Aggressive, 3)]
    public void A_robot_follows_every_lesson_and_soon_leaves_a_level_that_has_ended(AIAgentKind agent, double secondsToLeave)
    {
        foreach (var number in (int[])[1, 2, 5, 10, 16, 18, 20])
        {
            var level = LevelReader.Read("x", File.ReadAllText(Path.Combine(TestBoard.Assets, "levels", $"{number}.json")));
            var clock = new Clock();
            using var play = new MyCandyLevelMaster(level, seed: 1, clock, Clips, Log.Silent);
            var runner = new Match3AIAutoPlayer(play, new Dice(1));
            play.State.PlayLevel();
            runner.StartAutoPlay(agent);
            clock.Advance(30);
            // The lesson must be over within 30 seconds, and moves must have been made.
            Assert.True(!play.Lesson.HasTutorial && play.Moves.GetMadeMoves > 0, $"level {number}");

            // Ends the level before the robot starts again, so the time measured below is just the
            // time it needs to leave.
            play.State.GiveUp();
            runner.StartAutoPlay(agent);
            // Stops just short of the limit and then steps just past it. For one second, the robot
            // is still active at 0.95 and gone at 1.05.
            clock.Advance(secondsToLeave - 0.05);
            Assert.True(runner.IsAnyAgentActive);
            clock.Advance(0.1);
            Assert.False(runner.IsAnyAgentActive);
        }
    }

    /// <summary>
    /// The limit lies between the two cases: with six moves left the sweets are kept, with five
    /// they are used.
    /// </summary>
    [Theory]
    [InlineData(6, false)]
    [InlineData(5, true)]
    public void Special_sweets_are_saved_until_few_moves_are_left(int moves, bool isUsed)
    {
        // The colours alternate so that no line of three lies ready. The one red sweet is at the
        // right edge, directly above one of the two bombs.
        using var play = Play($$"""{ "moves": {{moves}}, "goals": { "RedColor": 9 }, "board": ["Bgpgp", "gpgpg", "pgpgr", "gpgpB"] }""");
        var tools = new Match3AIUtilityTools(play, new Dice(1));
        // Asks for a single action directly, without a running robot. With ignoreMovesLeft false,
        // the number of moves left decides whether it happens.
        var hasMoved = tools.IsPerformLastMovesAutoPlayAction(play.Level.Search.CheckAllPowerUpHints(), ignoreMovesLeft: false);
        Assert.Equal(isUsed, hasMoved);
        // The row number counts from the bottom: [4, 0] is the last letter of the last string, and
        // [0, 3] is the first letter of the first.
        var bombBesideRed = play.Level.Board[4, 0];
        var distantBomb = play.Level.Board[0, 3];
        Assert.Equal(isUsed, bombBesideRed.IsEmpty);
        // The goal is red, so the bomb far from the red sweet stays in both cases.
        Assert.False(distantBomb.IsEmpty);
    }

    [Fact]
    public void A_robot_can_stop_before_the_last_move_or_play_to_the_end()
    {
        // 999 red sweets can't be collected in three moves, so the moves run out before the goal
        // is met.
        using var play = Play("""{ "moves": 3, "goals": { "RedColor": 999 }, "board": [".....", ".....", ".....", "....."] }""");
        var runner = new Match3AIAutoPlayer(play, new Dice(1));
        var isAboutToFail = false;
        // With this callback the robot stops when one move is left, and the caller can decide what
        // happens next.
        runner.StartAutoPlay(AIAgentKind.SemiProfessional, onAboutToFail: () => isAboutToFail = true);
        Assert.True(runner.IsAnyAgentActive);
        play.Level.Clock.Advance(60);
        Assert.Equal((isAboutToFail: true, IsAnyAgentActive: false, GetRemainingMoves: 1),
            (isAboutToFail, runner.IsAnyAgentActive, play.Moves.GetRemainingMoves));

        // Without the callback the robot also makes the last move.
        runner.StartAutoPlay(AIAgentKind.Simple);
        play.Level.Clock.Advance(60);
        Assert.Equal((false, 0), (runner.IsAnyAgentActive, play.Moves.GetRemainingMoves));
        // A robot that has finished is replaced by a NullAI, not by null.
        Assert.IsType<NullAI>(runner.ActiveAIAgent);
    }

    [Fact]
    public void Robots_find_a_move_on_any_board_until_the_end()
    {
        var manager = new LevelSimulator(Clips, Log.Silent);
        for (var seed = 0ul; seed < 40; seed++)
        {
            var level = new CandyTestLevelGenerator(new Dice(seed)).GenerateRandomLevelData();
            // The board must be valid first, or a failed play would say nothing about the robot.
            Assert.Empty(LevelCheck.FindFaults(level));
            Assert.True(EditorTargetValidationService.ValidateTargets(level).Result);
            // The remainder runs from 0 to 3, so each kind of robot gets ten of the 40 boards.
            var play = manager.PlayOnce(new(level, LevelNo: 10) { Agent = (AIAgentKind)(seed % 4) }, seed);
            Assert.True(play.PlayResult is PlayResult.Won or PlayResult.Lost, $"board {seed}: {play.Note}");
        }
    }

    [Fact]
    public void A_board_that_no_reshuffle_can_save_counts_as_stuck()
    {
        // The boxes leave two separate columns, each two squares high. No line of three fits
        // there, whatever a reshuffle puts in them.
        var level = LevelReader.Read("x", """
            { "moves": 9, "colours": "bgyr", "goals": { "WoodenBox": 2 }, "legend": { "w": "WoodenBox1" },
              "board": ["cwc", "cwc", "www"] }
            """);
        var play = new LevelSimulator(Clips, Log.Silent).PlayOnce(new(level, LevelNo: 10), seed: 1);
        Assert.Equal(PlayResult.Stuck, play.PlayResult);
    }

    [Fact]
    public void A_test_level_can_be_played()
    {
        var level = new CandyTestLevelGenerator(new Dice(1)).GenerateTestLevelData();
        Assert.Empty(LevelCheck.FindFaults(level));
        using var play = new MyCandyLevelMaster(level, seed: 1, new Clock(), Clips, Log.Silent);
        play.InitMatch3LevelData();
        new Match3AIAutoPlayer(play, new Dice(1)).StartAutoPlay(AIAgentKind.Professional);
        play.Level.Clock.Advance(300);
        // Asks for progress and not for a win: over 30 moves, and something collected for the
        // first goal.
        Assert.True(play.Moves.GetMadeMoves > 30 && play.Goals.Targets[0].Current > 0);
    }

    /// <summary>
    /// Gives each play its own clock, which stands still until the test advances it. The caller
    /// must dispose of the play.
    /// </summary>
    private static MyCandyLevelMaster Play(string level)
    {
        var play = new MyCandyLevelMaster(LevelReader.Read("x", level), seed: 1, new Clock(), Clips, Log.Silent);
        play.InitMatch3LevelData();
        return play;
    }
}
