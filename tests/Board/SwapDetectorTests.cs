/*
 * Feeds pointer paths to a CandyBoardItemSwapDetector and checks whether the level swaps, selects
 * or fires a sweet. The test framework creates a new instance for each case, so the board, the
 * detector and the list of swaps start fresh. The constructor listens for started clips before any
 * press, and a swap is recognised by the name of its clip. The clock moves only when a test
 * advances it, which makes the timing of a drag exact.
 */
using Dornapel.Game.Board;
using Dornapel.Game.Engine;

namespace Dornapel.Tests.Board;

/// <summary>Each press is a path of points "x,y" in squares, with 0.03 s between two points.</summary>
public class SwapDetectorTests
{
    private readonly TestBoard board = new(["gyrpb", "rgyrg", "pBbgy", "gyrbp"], spawns: false);
    private readonly List<string> swaps = [];
    private readonly CandyBoardItemSwapDetector detector;

    public SwapDetectorTests()
    {
        detector = new(board.Level);
        board.Level.Events.ClipStarted += (item, playing) =>
        {
            // One swap can start several clips with Swap in their name, so a test that counts
            // swaps looks for SwapPrimary alone.
            if (playing.Clip.Name.Contains("Swap")) swaps.Add(playing.Clip.Name);
        };
    }

    [Theory]
    [InlineData("2,2 2.3,2", false)] // too short
    [InlineData("2,2 3,2", true)] // a quick flick
    [InlineData("2,2 2.2,2 2.6,2", true)]
    [InlineData("2,2 2.2,2 2.6,2.2", true)] // 18 degrees
    [InlineData("2,2 2.4,2.4 3,3", false)] // slanting
    [InlineData("2,2 2.4,2.4 2.5,3.5", true)] // bends upward
    [InlineData("-3,2 1,2 3,2 4,2", false)] // begins outside
    [InlineData("0,2 -1,2 -4,2 -90,2", false)] // leaves the board
    public void A_drag_swaps_once_when_it_is_long_and_straight_enough(string path, bool isSwap)
    {
        var before = board.Rows();

        Press(path);

        // The count must be exactly one, so the release that ends the path must not swap a second
        // time.
        Assert.Equal(isSwap ? 1 : 0, swaps.Count(name => name.EndsWith("SwapPrimary")));
        // None of these swaps makes a match, so the sweets go back.
        Assert.Equal(before, board.Rest().Rows());
    }

    [Fact]
    public void A_quick_drag_swaps_after_a_moment_even_without_a_release()
    {
        detector.Press(2, 2);
        board.Level.Clock.Advance(0.02);
        detector.Drag(3, 2);
        Assert.Empty(swaps);

        // No further input comes. The clock alone triggers the swap, at the latest 0.06 s after
        // the press.
        board.Level.Clock.Advance(0.04);

        Assert.NotEmpty(swaps);
    }

    [Theory]
    // The bomb is at 1,1.
    [InlineData("1,1", true)]
    [InlineData("1,1 1.2,1.2", true)]
    [InlineData("1,1 1.34,1.34", true)] // slipped, but no swap
    [InlineData("1,1 4,4", false)] // slid away
    [InlineData("2,1 1.8,1.3 1,2 1,1", false)] // came from elsewhere, and swapped
    public void Only_a_press_that_stays_in_place_is_a_tap(string path, bool isTap)
    {
        var specials = new PowerUps();
        board.Level.PowerUps = specials;

        Press(path);

        Assert.Equal(isTap ? 1 : 0, specials.FiredByTap);
    }

    [Fact]
    public void Two_taps_side_by_side_swap()
    {
        Press("2,2");
        Assert.Equal(new(2, 2), board.Level.Controls.SelectedPos);

        // The second tap is on the square above the selected one, so it swaps the two and clears
        // the selection.
        Press("2,3");

        Assert.Null(board.Level.Controls.SelectedPos);
        Assert.Contains("Square/SwapPrimary", swaps);
    }

    [Fact]
    public void A_square_without_a_sweet_is_never_selected()
    {
        Press("2,2");

        // Removing the sweet must also end its selection, without another press.
        board.Level.Containers.RemoveContainerAt(board.Level.Board[new(2, 2)]);
        Assert.Null(board.Level.Controls.SelectedPos);

        Press("2,2");
        Assert.Null(board.Level.Controls.SelectedPos);
    }

    [Fact]
    public void A_cancelled_press_does_nothing()
    {
        detector.Press(2, 2);
        detector.Drag(2.3, 2);
        detector.Cancel();
        // A full second passes, so a swap that was merely delayed would show up. The drag and
        // release that follow have no press of their own and must be ignored.
        board.Level.Clock.Advance(1);
        detector.Drag(3, 2);
        detector.Release(3, 2);

        Assert.Empty(swaps);
    }

    private void Press(string path)
    {
        var points = path.Split(' ').Select(point => point.Split(',').Select(double.Parse).ToArray()).ToList();
        // The first point is only pressed, not dragged to. A path with a single point, such as
        // "1,1", is therefore a press and a release with no time between them.
        detector.Press(points[0][0], points[0][1]);
        foreach (var point in points.Skip(1))
        {
            board.Level.Clock.Advance(0.03);
            detector.Drag(point[0], point[1]);
        }
        detector.Release(points[^1][0], points[^1][1]);
    }

    private sealed class PowerUps : IPowerUps
    {
        public int FiredByTap { get; private set; }

        public IDisposable SetMergeLock(MyBoardItemSquarePosition pos) => throw new NotSupportedException();

        public bool UsePowerBoost(MyBoardItemSquarePosition pos)
        {
            FiredByTap++;
            return true;
        }

        /// <summary>
        /// Returns false and counts nothing, so a bomb that is set off in this way is not mistaken
        /// for a tap.
        /// </summary>
        public bool UsePowerBoost(MyBoardItemSquarePosition pos, DropItemType selectedType, Action? atEnd) => false;

        public void UseCombo(MyBoardItemSquarePosition primary, MyBoardItemSquarePosition secondary) => throw new NotSupportedException();
    }
}
