/*
 * Puts a real play screen on a test stage and checks how it answers to the pointer, to Escape and
 * to changes in the play. Helpers turn board squares or nodes into pointer events for the input
 * router, the clocks of the stage are advanced by hand, and the tests then read labels, sounds and
 * the state of the play. Nothing moves by itself, so a result that takes time needs an advance
 * before it is checked.
 */
using System.Drawing;
using Dornapel.Game.Board;
using Dornapel.Game.Levels;
using Dornapel.Game.LevelScreens;
using Dornapel.Game.Play;
using Dornapel.Platform.Clips;
using Dornapel.Platform.Input;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Logging;
using Dornapel.Platform.Scene;
using Dornapel.Tests.Platform;

namespace Dornapel.Tests.LevelScreens;

/// <summary>
/// xUnit creates a new instance for each test case, so play, screen and heard sounds are never
/// shared between tests.
/// </summary>
public sealed class PlayScreenTests : IDisposable
{
    // Positions in PlayScreen.Boosters.
    private const int Mallet = 0;
    private const int GasBottle = 3;

    private readonly TestStage stage = new();
    private readonly MyCandyLevelMaster play;
    private readonly PlayScreen screen;
    private readonly InputRouter input;
    private readonly List<string> heard = [];

    public PlayScreenTests()
    {
        // Rows are written from top to bottom but counted from the bottom: "gyrpb" is row 3, and
        // its red sweet is at column 2. Moving that sweet down into "rrgyp" gives three reds in a
        // row, just enough for the goal of 3.
        var level =
            LevelReader.Read("test", """{ "moves": 9, "goals": { "RedColor": 3 }, "board": [ "gyrpb", "rrgyp", "pbbgy", "gygbp" ] }""");
        play = new(level, seed: 1, stage.Clocks.Game, ClipLibrary.Load(new(TestStage.Assets), Log.Silent), Log.Silent);
        var ui = stage.NewUi();
        screen = ui.SceneLayer.Add(new PlayScreen(ui, play, number: 1, stage.Bursts));
        input = new(stage.Stage);
        // Listens before the level is set up, so the list holds the sounds in order from the very
        // start.
        stage.Stage.Sounded += heard.Add;
        play.InitMatch3LevelData();
        stage.Clocks.Advance(0.1);
    }

    [Fact]
    public void A_drag_swaps_and_a_goal_counts_when_its_sweet_arrives()
    {
        // The red sweet of the top row moves down beside the two others.
        Drag(2, 3, 2, 2);
        // Half a second is enough to spend the move, 9 - 1 = 8, but the goal still shows 3 because
        // its sweets haven't arrived.
        stage.Clocks.Advance(0.5);

        Assert.Equal(8, play.Moves.GetRemainingMoves);
        Assert.Contains("3", Numbers());
        Assert.Equal(["CandyTouch", "CandySwipe"], heard.Take(2));

        // After two more seconds the sweets have landed. The 3 is gone from the labels, while the
        // 8 of the move counter stays.
        stage.Clocks.Advance(2);

        Assert.True(play.Goals.AreAllTargetsItemComplete);
        Assert.DoesNotContain("3", Numbers());
        Assert.Contains("8", Numbers());
        Assert.Contains("UiGoalComplete", heard);
    }

    [Fact]
    public void A_goal_that_grows_shows_its_new_amount_without_the_sound_of_a_catch()
    {
        // The goal grows from 3 to 3 + 2 = 5, and the label must follow without any sweet being
        // caught.
        play.Goals.AddToGoalItem(Match3TargetItemEnum.RedColor, 2);

        Assert.Contains("5", Numbers());
        Assert.DoesNotContain("CollectingTargets", heard);
    }

    [Fact]
    public void The_coins_replace_the_goals_after_a_win_even_if_nothing_is_drawn()
    {
        // The level has to be in play for a while before it is ended, so the win follows a normal
        // start.
        play.State.PlayLevel();
        stage.Clocks.Advance(5);
        play.State.DebugEnd();
        // Only time passes here and no frame is drawn, so the coin view has to come from the clock
        // alone.
        stage.Clocks.Advance(2);

        Assert.Single(screen.Targets.Tree().OfType<CoinItemBaseView>());
    }

    [Fact]
    public void A_booster_in_the_hand_takes_the_next_press()
    {
        // Keeps the object itself, since the sweet that refills the square could have the same
        // colour.
        var struck = play.Level.Board[4, 3].Drop;
        Click(screen.Boosters[Mallet]);
        Press(4, 3);
        stage.Clocks.Advance(3);

        // Still 9: a booster costs no move.
        Assert.Equal(9, play.Moves.GetRemainingMoves);
        Assert.NotSame(struck, play.Level.Board[4, 3].Drop);
        Assert.Null(play.Level.Controls.Tool);
    }

    [Fact]
    public void A_press_beside_the_board_or_Escape_puts_a_booster_back()
    {
        foreach (var putBack in (Action[])[() => Click(screen.Moves), () => input.Take(new KeyPress(Key.Escape))])
        {
            // Each round picks the mallet up anew, which relies on the round before having put it
            // back.
            Click(screen.Boosters[Mallet]);
            Assert.NotNull(play.Level.Controls.Tool);
            putBack();
            Assert.Null(play.Level.Controls.Tool);
        }
    }

    [Theory]
    [InlineData(Mallet, DropItemType.BlueCup, "This one has to reach an exit!")]
    [InlineData(GasBottle, DropItemType.Bomb, "Pick a plain sweet that isn't stuck!")]
    public void A_booster_that_refuses_a_square_says_why_and_stays_in_the_hand(int booster, DropItemType drop, string words)
    {
        // Replaces the sweet in the middle with one that the booster refuses: the mallet a cup,
        // the gas bottle a bomb.
        play.Level.Drops.CreateDropCandy(play.Level.Board[2, 2], drop, isStable: true);
        Click(screen.Boosters[booster]);
        Press(2, 2);
        stage.Clocks.Advance(0.5);
        Assert.Contains(words, screen.Tree().OfType<Label>().Select(label => label.Text));

        // The words lie over this square, and let the press through.
        Press(2, 1);
        // An empty hand proves that the press reached the board through the words, because the
        // plain blue sweet on this square accepts either booster.
        Assert.Null(play.Level.Controls.Tool);
        Assert.DoesNotContain(words, screen.Tree().OfType<Label>().Select(label => label.Text));
    }

    [Theory]
    [InlineData("RedColor")]
    [InlineData("RedColor BlueColor")]
    [InlineData("RedColor BlueColor Bomb")]
    [InlineData("RedColor BlueColor Bomb Rocket")]
    [InlineData("RedColor BlueColor Bomb Rocket Propeller GreenColor")]
    public void No_goal_or_number_overlaps_another(string goals)
    {
        // Gives every goal the three-digit amount 888, for example "RedColor": 888, "BlueColor":
        // 888, to make the numbers wide.
        var amounts = string.Join(", ", goals.Split(' ').Select(goal => $"\"{goal}\": 888"));
        using var other = new MyCandyLevelMaster(
            LevelReader.Read("test", $$"""{ "moves": 9, "goals": { {{amounts}} }, "board": [ "gyrpb", "rrgyp", "pbbgy" ] }"""),
            seed: 1, stage.Clocks.Game, ClipLibrary.Load(new(TestStage.Assets), Log.Silent), Log.Silent);
        // The card stands alone on the stage, apart from the one in the play screen, so only its
        // own nodes are measured.
        var card = stage.Stage.Root.Add(new Match3TargetItemsView(stage.Stage, other, stage.Bursts));

        // Nodes scaled down to nothing are left out, as they take no room. Six goals must leave 1
        // + 2 * 6 = 13 boxes.
        var boxes = card.Tree().Where(node => node is Label or Sprite).Where(node => node.Scale > 0).Select(Box).ToList();

        // The card has a title, and each goal a picture and a number.
        Assert.Equal(1 + 2 * goals.Split(' ').Length, boxes.Count);
        foreach (var (i, box) in boxes.Index())
        {
            // Each box is compared only with those before it, which covers every pair once. The
            // first box has none to compare with.
            Assert.True(Box(card).Contains(box));
            Assert.DoesNotContain(boxes[..i], earlier => earlier.IntersectsWith(box));
        }
    }

    public void Dispose()
    {
        // Ends the play before the stage, whose clock it runs on.
        play.Dispose();
        stage.Dispose();
    }

    private void Drag(int column, int row, int toColumn, int toRow)
    {
        // Holds the press for 0.08 seconds before moving. The release follows at the same instant,
        // so the caller has to advance the clock to see the swap play out.
        input.Take(new Pointer(PointerPhase.Down, screen.Board.SurfaceOf(column, row)));
        stage.Clocks.Advance(0.08);
        input.Take(new Pointer(PointerPhase.Move, screen.Board.SurfaceOf(toColumn, toRow)));
        input.Take(new Pointer(PointerPhase.Up, screen.Board.SurfaceOf(toColumn, toRow)));
    }

    private void Press(int column, int row)
    {
        input.Take(new Pointer(PointerPhase.Down, screen.Board.SurfaceOf(column, row)));
        input.Take(new Pointer(PointerPhase.Up, screen.Board.SurfaceOf(column, row)));
    }

    private void Click(Node node)
    {
        // Aims at the middle of the node, converted from its own coordinates to those of the
        // surface.
        var place = node.ToSurface(node.Size / 2);
        input.Take(new Pointer(PointerPhase.Down, place));
        input.Take(new Pointer(PointerPhase.Up, place));
    }

    /// <summary>The area that a node fills on the surface. For a text, the area of its letters.</summary>
    private static RectangleF Box(Node node)
    {
        var (corner, size) = node is Label label ? (label.Fit.Place, label.Fit.Size) : (default, node.Size);
        return new(new PointF(node.ToSurface(corner)), new SizeF(size));
    }

    /// <summary>
    /// Mixes the goals with the move counter, so a test can only tell them apart if their numbers
    /// differ, as 3 and 8 do.
    /// </summary>
    private List<string> Numbers() =>
    [
        .. screen.Targets.Tree().Concat(screen.Moves.Tree()).OfType<Label>().Where(label => label.IsVisible).Select(label => label.Text),
    ];
}
