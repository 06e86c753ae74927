/*
 * Checks how lessons guide, restrict and release the player during a level. Most tests write a
 * small level as JSON, enter it with Begin as a player would, and then move the shared game clock
 * by hand, since steps appear and end only as time passes. MockUserInput performs the action a
 * step asks for, while direct calls to the controls show what is refused. The last test instead
 * runs the lessons of the stored levels with many seeds.
 */
using Dornapel.Game;
using Dornapel.Game.Board;
using Dornapel.Game.Economy;
using Dornapel.Game.Foundation;
using Dornapel.Game.Levels;
using Dornapel.Game.Play;
using Dornapel.Game.Play.Lessons;
using Dornapel.Game.PlayerData;
using Dornapel.Game.PowerUps;
using Dornapel.Platform.Clips;
using Dornapel.Platform.Logging;
using Dornapel.Platform.Time;
using Dornapel.Tests.Board;
using static Dornapel.Game.Board.MyBoardItemSquarePosition;

namespace Dornapel.Tests.Levels;

public sealed class LessonTests : IDisposable
{
    /// <summary>
    /// Rows are written from the top, while y counts from the bottom. So (2,3) is the "y" above the
    /// "b" at (2,2), and swapping them turns the row "yybyg." into four "y" at x = 0 to 3. That
    /// makes the rocket which the second step fires at (2,2).
    /// </summary>
    private const string RocketLesson = """
        {
          "moves": 9, "colours": "bgyp", "goals": { "BlueColor": 99 }, "lesson": { "2,3-2,2": "rocket", "2,2": "fireRocket" },
          "board": ["......", "..b...", ".gyp..", "yybyg.", ".pgp..", "......"]
        }
        """;

    /// <summary>The player uses a mallet on the box, and is then shown the number of moves.</summary>
    private const string MalletLesson = """
        { "moves": 9, "goals": { "SimpleBox": 1 }, "lesson": { "mallet@0,0": "mallet", "moves": "moves" },
            "board": ["....", "....", "....", "#..."] }
        """;

    private static readonly ClipLibrary Clips =
        ClipLibrary.Load(new(TestBoard.Assets), Log.Silent);

    /// <summary>
    /// xUnit creates a new instance of the class for each test case, so no player data passes from
    /// one test to the next.
    /// </summary>
    private readonly GameRoot game = new();

    /// <summary>
    /// The clock that Begin hands on through the game. Advancing it moves the play and its lesson
    /// together.
    /// </summary>
    private Clock Clock => game.Clocks.Game;

    public void Dispose() => game.Dispose();

    [Fact]
    public void A_lesson_allows_only_the_shown_move_and_is_repeated_in_every_play()
    {
        using var play = Begin(RocketLesson);

        // The two squares of the swap stay bright, and so do the other sweets of the match.
        Assert.Equal([new(2, 3), new(2, 2), new(1, 2), new(3, 2), new(0, 2)], play.Lesson.Shown!.squarePositions);
        // This would swap (2,4) with (2,3), which touches a shown square but isn't the shown pair.
        Assert.False(play.Level.Controls.OnSwap(new(2, 4), Down));
        Assert.False(play.Boosters.InLevel.CanChoose(Match3BoosterType.TapBreaker));

        // The same swap in the other direction is allowed, too.
        Assert.True(play.Level.Controls.OnSwap(new(2, 2), Up));
        // The swap has ended the first step, and the next one waits until the rocket has been
        // made.
        Clock.Advance(0.3);
        Assert.Null(play.Lesson.Shown);
        // Between two steps, no move is allowed.
        Assert.False(play.Level.Controls.OnSwap(new(4, 0), Up));
        Clock.Advance(5);
        Assert.True(play.Lesson.Shown!.Tap is { } rocket && play.Level.Controls.OnDoubleClick(rocket));
        Clock.Advance(5);
        // The swap and the firing of the rocket cost one move each: 9 - 2 = 7.
        Assert.Equal((HasTutorial: false, IsAnyTutorialActive: false, GetRemainingMoves: 7),
            (play.Lesson.HasTutorial, play.Lesson.IsAnyTutorialActive, play.Moves.GetRemainingMoves));
        // The gate is what refused the other moves, so it must be gone once the last step is over.
        Assert.Null(play.Level.Controls.Gate);

        // The same player enters again, so having finished the lesson once must not suppress it.
        using var again = Begin(RocketLesson);
        Assert.NotNull(again.Lesson.Shown);
    }

    [Fact]
    public void A_booster_counts_as_learnt_once_its_lesson_begins_and_is_then_taken_and_used()
    {
        UnlockMallets();
        using var play = Begin(MalletLesson);
        // Checked before any input: starting the lesson is enough, even if the player leaves it
        // unfinished.
        Assert.True(game.TutorialManager.IsTutorialComplete(TutorialDataType.HammerTutorial));
        // The mallet step takes two inputs. The first selects the mallet, and the second strikes
        // the box at (0,0).
        play.Lesson.MockUserInput();
        Clock.Advance(0.2);
        // The mallet is selected, and now has to be used.
        Assert.False(play.Boosters.InLevel.CanChoose(Match3BoosterType.TapBreaker));
        play.Lesson.MockUserInput();
        // Leaves time for the blow to land, so that the box is counted towards the goal before the
        // check.
        Clock.Advance(3);

        // The lesson has used up the extra mallet.
        Assert.Equal((3, true), (game.MyDB.GetRewardData(RewardTypes.TapBreaker), play.Goals.Targets[0].IsMet));
    }

    [Fact]
    public void Skipping_a_lesson_puts_the_booster_back()
    {
        UnlockMallets();
        using var play = Begin(MalletLesson);
        // Stops halfway through the step, with the mallet selected but not used, which is the
        // state that skipping has to undo.
        play.Lesson.MockUserInput();
        Clock.Advance(0.2);
        Assert.Equal(Match3BoosterType.TapBreaker, play.Boosters.InLevel.Selected);

        play.Lesson.SkipTutorial();

        Assert.Equal(Match3BoosterType.None, play.Boosters.InLevel.Selected);
    }

    [Fact]
    public void A_skipped_lesson_is_not_stored_as_learnt_and_the_chosen_boosters_appear_after_it()
    {
        using var play = Begin(RocketLesson, Match3BoosterType.MagicBowl);
        // The chosen booster is held back while the lesson runs, as placing it could replace a
        // sweet that the shown swap needs.
        Assert.DoesNotContain(play.Level.Board.GetAllSquares, square => square.HasFreePowerBoost);

        // Skipping releases the booster, but it only reaches the board as the clock advances.
        play.Lesson.SkipTutorial();
        Clock.Advance(5);

        // The chosen MagicBowl arrives as one MultiColorBooster on a random square.
        Assert.Single(play.Level.Board.GetAllSquares, square => square.Drop?.Type == DropItemType.MultiColorBooster);
        Assert.True(play.Level.Controls.OnSwap(new(2, 3), Down));
        Assert.Equal("", game.SPrefs.GetString(DBKeys.LumoTutorialData));
    }

    [Theory]
    [InlineData(2, 3, true)]
    [InlineData(4, 2, false)]
    [InlineData(5, 5, false)] // A box, which can't be swapped.
    public void A_lesson_skips_a_swap_that_makes_no_match(int x, int y, bool isShown)
    {
        // The step swaps (x, y - 1) with (x, y). For (2,3) that gives the four "y" of the rocket
        // lesson. For (4,2) it moves the "g" down to (4,1), beside a "p", where it lines up with
        // nothing.
        using var play = Begin($$"""
            {
              "moves": 9, "colours": "bgyp", "goals": { "BlueColor": 99 },
              "board": [".....#", "..b...", ".gyp..", "yybyg.", ".pgp..", "......"],
              "tutorialBaseData": [{ "tutorialType": "Swap", "primaryPosition": { "x": {{x}}, "y": {{y - 1}} },
                  "secondaryPosition": { "x": {{x}}, "y": {{y}} } }]
            }
            """);
        // The only step was dropped, so the whole lesson must be over as well, and not wait for a
        // step that never comes.
        Assert.Equal((isShown, isShown), (play.Lesson.Shown is not null, play.Lesson.HasTutorial));
    }

    [Fact]
    public void A_hint_appears_late_and_disappears_with_any_move()
    {
        using var play = Begin("""
            {
              "moves": 9, "colours": "bgyp", "goals": { "BlueColor": 99 },
              "board": ["......", "..b...", ".gyp..", "yybyg.", ".pgp..", "......"],
              "tutorialBaseData": [{ "tutorialType": "SwapHint", "primaryPosition": { "x": 2, "y": 2 },
                  "secondaryPosition": { "x": 2, "y": 3 } }]
            }
            """);
        // Begin has already let three seconds pass, in which a normal step would be visible. The
        // hint needs up to three more.
        Assert.Null(play.Lesson.Shown);
        Clock.Advance(3);
        // Swap lists the stored secondary position first and the primary one second, so the pair
        // is turned round compared with the JSON.
        Assert.Equal((new(2, 3), new(2, 2)), play.Lesson.Shown!.Swap);
        // Any possible swap will do here, whether or not it is the hinted one, because a hint
        // doesn't restrict the controls.
        var move = play.Level.Search.CheckSwapHint(new(seed: 1))!;
        Assert.True(play.Level.Controls.OnSwap(move.PrimaryPosition, move.TargetPosition - move.PrimaryPosition));
        Clock.Advance(0.5);
        Assert.Equal((null, false), (play.Lesson.Shown, play.Lesson.HasTutorial));
    }

    [Fact]
    public void Stored_steps_are_shown_at_their_stored_squares()
    {
        // The last step fires a rocket that the level begins with. The step's secondary position is a hole, and has no effect.
        using var play = Begin("""
            {
              "moves": 9, "colours": "bgyp", "goals": { "BlueColor": 99 },
              "board": ["bgbb ypyy I", "p yg gbgp g", "gypy bgpb y"],
              "tutorialBaseData": [
                { "tutorialType": "Swap", "primaryPosition": { "x": 1, "y": 2 }, "secondaryPosition": { "x": 0, "y": 2 } },
                { "tutorialType": "Swap", "primaryPosition": { "x": 6, "y": 2 }, "secondaryPosition": { "x": 5, "y": 2 } },
                { "tutorialType": "DoubleClick", "primaryPosition": { "x": 10, "y": 2 }, "secondaryPosition": { "x": 1, "y": 1 },
                  "arrowPosition": { "x": 3, "y": 0 } }]
            }
            """);
        // Swaps (1,2) with (0,2), which turns "bgbb" into "gbbb". The holes between the groups
        // keep this match away from the sweets of the later steps.
        play.Lesson.MockUserInput();
        Clock.Advance(8);
        // The second step turns "ypyy" into "pyyy", again with the secondary position listed
        // first.
        Assert.Equal((new(5, 2), new(6, 2)), play.Lesson.Shown!.Swap);
        play.Lesson.MockUserInput();
        Clock.Advance(8);
        // The tap is at the rocket "I" in the top right corner. The arrow keeps its own stored
        // square and isn't derived from the tap.
        Assert.Equal((new(10, 2), new(3, 0)), (play.Lesson.Shown!.Tap, play.Lesson.Shown.arrowPosition));
    }

    [Theory]
    [InlineData(Match3BoosterType.CrossCutter, true)]
    [InlineData(Match3BoosterType.GasBurst, true)]
    [InlineData(Match3BoosterType.TapBreaker, false)]
    public void A_swap_hint_stays_while_the_rolling_pins_or_the_gas_bottle_is_selected(Match3BoosterType booster, bool lasts)
    {
        // No options are passed, so this play has no player behind it. The step has no positions
        // either, as only the life of the hint matters here.
        using var play = new MyCandyLevelMaster(LevelReader.Read("x", """
            { "moves": 9, "board": ["....", "....", "....", "...."], "tutorialBaseData": [{ "tutorialType": "SwapHint" }] }
            """), seed: 1, Clock, Clips, Log.Silent);
        play.State.PlayLevel();
        Clock.Advance(3);
        play.Boosters.InLevel.Select(booster);
        Clock.Advance(1);
        // HasTutorial is checked and not Shown, because it also covers a hint that is still
        // waiting to appear.
        Assert.Equal(lasts, play.Lesson.HasTutorial);
    }

    /// <summary>Follows the lessons of all levels on many boards.</summary>
    [Fact]
    public void The_lessons_work_whatever_sweets_fall()
    {
        // Only files whose names begin with a digit are levels to be followed.
        foreach (var file in Directory.GetFiles(Path.Combine(TestBoard.Assets, "levels"), "*.json").Where(
            file => char.IsDigit(Path.GetFileName(file)[0])))
        {
            var level = LevelReader.Read(file, File.ReadAllText(file));
            // Levels without lesson steps are read but not played.
            for (var seed = 1ul; seed <= 50 && level.tutorialBaseData.Count > 0; seed++)
            {
                var clock = new Clock();
                using var play = new MyCandyLevelMaster(level, seed, clock, Clips, Log.Silent);
                var steps = 0;
                // Subscribed before StartTutorials, so that the first step is counted too. Changes
                // to no step at all, between two steps or at the end, don't count.
                play.Lesson.Changed += () =>
                {
                    if (play.Lesson.Shown is not null) steps++;
                };
                // Sets up the board and starts the lesson directly, without the introduction that
                // PlayLevel would run.
                play.InitMatch3LevelData();
                play.Lesson.StartTutorials();
                while (play.Lesson.HasTutorial)
                {
                    play.Lesson.MockUserInput();
                    clock.Advance(0.5);
                    // The clock starts anew for each seed, so a lesson has 60 seconds, or about
                    // 120 inputs, to finish.
                    Assert.True(clock.Now < 60, $"{file}, seed {seed}: the lesson hangs in step {steps}");
                }
                // One stored step can produce several views, so the views are counted and not the
                // entries. A shortfall means that a step was skipped, for example because its swap
                // made no match on this board.
                var expected = level.tutorialBaseData.Sum(step => TutorialViewFactory.Create(step).Count());
                Assert.True(steps == expected, $"{file}, seed {seed}: {steps} of {expected} steps are shown");
            }
        }
    }

    /// <summary>Gives the player three mallets, and an extra one for the lesson.</summary>
    private void UnlockMallets()
    {
        // The level has to be stored before the check runs, since the check gives out what the
        // player's level has unlocked.
        game.SPrefs.SetInt(DBKeys.Level, 10);
        new BoosterUnlocks(game).CheckBoosterUnlocks();
    }

    /// <summary>
    /// Goes through PlayerLevels, so the play uses the stock and the stored lesson progress of this
    /// player. The reader returns the same text for whatever level is asked for. The caller has to
    /// dispose of the play.
    /// </summary>
    private MyCandyLevelMaster Begin(string level, params Match3BoosterType[] boosters)
    {
        var levels = new PlayerLevels(game, new(_ => level, Log.Silent), Clips);
        var selection = new Match3BoosterItemSelection();
        foreach (var booster in boosters) selection.Add(booster);
        var play = levels.Enter(selection)!;
        play.State.PlayLevel();
        // Long enough for the first step of a normal lesson to appear, so tests can check Shown at
        // once.
        Clock.Advance(3);
        return play;
    }
}
