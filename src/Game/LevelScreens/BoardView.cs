/*
 * Fits a plan of squares into the given room, stacks the layers that paint the level, and turns
 * touches into board coordinates for the swap detector. The constructor makes the plan first,
 * because the size, the brush and each touch conversion depend on it. The view decides nothing
 * about a move itself: it reports press, drag, release or cancel to the detector.
 */
using System.Numerics;
using Dornapel.Game.Engine;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.LevelScreens;

/// <summary>The board of a running level, as large as its room allows. It shows what the rules do and hands them the player's presses.</summary>
public sealed class BoardView : Control
{
    public BoardPlan Plan { get; }

    private readonly CandyBoardItemSwapDetector detector;

    public BoardView(Level level, Stage stage, BurstLibrary bursts, Match3SoundController sounds, Vector2 room)
    {
        detector = new(level);
        Plan = BoardPlan.Fit(level.Board.Width, level.Board.Height, room);
        Size = Plan.Size;
        var brush = new BoardBrush(Plan, new(stage.Gallery));
        // The order of these calls is the stacking order, from the ground up. Moving a line
        // changes what covers what.
        Add(new BoardGround(level, brush) { Size = Size, Pivot = default, IsStill = true });
        Add(new BoardLowLayer(level, brush));
        Add(new BoardShine(level, brush));
        Add(new RibbonBorderView(level, brush));
        Add(new BoardItems(level, brush));
        Add(new BoardRopes(level.Board, brush));
        Add(new BoardFrame(level.Board, brush));
        Add(new BoardMarks(level, brush));
        Add(new BoardSparks(level, this, stage, bursts, sounds));
    }

    /// <summary>Where the middle of a square lies on the surface.</summary>
    public Vector2 SurfaceOf(double x, double y) => ToSurface(Plan.PointOf(x, y));

    protected override void PressBegins(Touch touch)
    {
        var (x, y) = SquareUnder(touch);
        detector.Press(x, y);
    }

    protected override void PressMoves(Touch touch)
    {
        var (x, y) = SquareUnder(touch);
        detector.Drag(x, y);
    }

    protected override void PressEnds(Touch touch)
    {
        var (x, y) = SquareUnder(touch);
        detector.Release(x, y);
    }

    protected override void PressBreaks() => detector.Cancel();

    /// <summary>
    /// The touch is first brought into this control's own coordinates, which the plan measures in.
    /// </summary>
    private (double X, double Y) SquareUnder(Touch touch) => Plan.SquareAt(ToLocal(touch.Place));
}
