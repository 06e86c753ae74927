/*
 * Checks the levels that are delivered with the game, both as data and in play. Open builds the
 * play of one level on the clock of the shared stage, so nothing moves until a test advances that
 * clock. Tests that need cards, buttons or panels start a whole DrivenGame at the level instead.
 */
using Dornapel.Game.Board;
using Dornapel.Game.Levels;
using Dornapel.Game.Play;
using Dornapel.Platform.Clips;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Logging;
using Dornapel.Platform.Scene;
using Dornapel.Tests.Platform;

namespace Dornapel.Tests.LevelScreens;

/// <summary>The look of the levels that come with the game.</summary>
public sealed class LevelLooksTests : IDisposable
{
    /// <summary>
    /// Loaded once for all tests of the class, whereas each test case gets its own stage.
    /// </summary>
    private static readonly ClipLibrary Clips = ClipLibrary.Load(new(TestStage.Assets), Log.Silent);

    private readonly TestStage stage = new();

    public void Dispose() => stage.Dispose();

    [Fact]
    public void No_sweet_lies_or_falls_where_it_can_never_move()
    {
        foreach (var number in Numbers())
        {
            using var play = Open(number);
            var board = play.Level.Board;
            // An island is a square of the board with no other one above, below, left or right of
            // it. A sweet there could never be swapped.
            var islands = board.GetAllSquares.Where(square => square.IsBase)
                .Where(square => !MyBoardItemSquarePosition.FourNeighbours.Any(side => board[square.Pos + side].IsBase));
            // Lists the level and the position, so that a failure says which squares to change.
            Assert.Empty(islands.Where(square => square.Drop is not null || square.IsSpawnZone).Select(square => $"{number} {square.Pos}"));
        }
    }

    [Theory]
    [InlineData(10)]
    [InlineData(16)]
    [InlineData(18)]
    [InlineData(20)]
    public void A_boosters_lesson_hits_something_that_counts_for_a_goal(int number)
    {
        using var play = Open(number);
        play.State.PlayLevel();
        // Lets the level begin and the lesson appear before the first press.
        stage.Clocks.Advance(3);
        // The first press selects the booster, and the second one uses it.
        play.Lesson.MockUserInput();
        stage.Clocks.Advance(0.5);
        play.Lesson.MockUserInput();
        stage.Clocks.Advance(1.8);

        // Looks at the first goal only, so the lesson's target has to count for that one.
        Assert.True(play.Goals.Targets[0].Current > 0);
    }

    [Theory]
    [InlineData(29, "board/CardPortal")]
    [InlineData(58, "board/CardAreas")]
    public void Portals_and_second_areas_are_presented_on_a_card(int number, string picture)
    {
        using var game = new DrivenGame { Level = number };
        // The card comes before the first move, and the wait stops at that step, while the card is
        // still on show.
        game.Drive("home; press Level; press Play").WaitUntil(() => game.App.Scene.Play?.State.Step == PlayStep.News);

        // Hides the field of the same name on purpose: the picture is on the game's own stage.
        var stage = game.App.Ui.Stage;
        Assert.Contains(stage.Root.Tree().OfType<Sprite>(), sprite => sprite.Picture == stage.Gallery[picture]);
    }

    [Fact]
    public void The_bonus_shows_a_button_to_end_it()
    {
        using var game = new DrivenGame { Level = 12 };
        game.Drive("home; press Level; press Play; wait 3");
        var play = game.App.Scene.Play!;
        // Fills each goal completely without playing, which wins the level with moves to spare and
        // so starts the bonus.
        foreach (var goal in play.Goals.Targets) play.Goals.AddToTargetItem(goal.Type, goal.Amount);
        game.WaitUntil(() => play.State.Step == PlayStep.Bonus).Drive("wait 0.8");

        // An opacity of 1 means that the button has finished fading in after the 0.8 seconds.
        Assert.Contains(game.App.Ui.Stage.Root.Tree(), node => node is TextButton { Text: "Skip", Opacity: 1 });
        game.Drive("press Skip");
        Assert.Equal(PlayStep.Won, play.State.Step);
    }

    /// <summary>
    /// Counts up from 1 and stops at the first number without a file. Levels after a gap wouldn't
    /// be checked.
    /// </summary>
    private static IEnumerable<int> Numbers() => Enumerable.Range(1, int.MaxValue).TakeWhile(number => File.Exists(FileOf(number)));

    private static string FileOf(int number) => Path.Combine(TestStage.Assets, "levels", $"{number}.json");

    /// <summary>
    /// The fixed seed gives the same sweets in each run, so a failure can be repeated.
    /// </summary>
    private MyCandyLevelMaster Open(int number) =>
        new(LevelReader.Read($"{number}", File.ReadAllText(FileOf(number))), seed: 1, stage.Clocks.Game, Clips, Log.Silent);
}
