using Dornapel.Game.Board;
using Dornapel.Platform.Time;
using static Dornapel.Game.Board.MyBoardItemSquarePosition;

namespace Dornapel.Game.Engine;

/// <summary>
/// Turns presses on the board into requests to <see cref="Match3UserControls"/>: a press selects, a drag swaps, a tap fires. Positions are
/// in squares from the middle of [0,0], and may lie outside the board.
/// </summary>
public sealed class CandyBoardItemSwapDetector(Level level)
{
    /// <summary>The minimum time in seconds of a drag while the finger is still down. A shorter drag may be a trembling hand.</summary>
    private const double MinDragTime = 0.05;

    /// <summary>The minimum distance of a drag, multiplied by itself. The distance is a little less than half a square.</summary>
    private const double MinDragSquared = 0.2;

    /// <summary>The time in seconds within which a second press fires a special sweet at once, instead of on release.</summary>
    private const double DoublePressTime = 0.5;

    private readonly Match3UserControls controls = level.Controls;
    private (double X, double Y)? initialDragPosition;
    private (double X, double Y) fingerPosition;
    private double clickTime = double.NegativeInfinity;
    private MyBoardItemSquarePosition pressed;
    private Moment? pendingSwipe;

    public void Press(double x, double y)
    {
        Cancel();
        var pos = MyBoardManager.RealPositionToSquarePosition(x, y);
        if (!level.Board.ValidatePosition(pos)) return;
        var isSecondPress = pos == pressed && level.Clock.Now - clickTime < DoublePressTime;
        pressed = pos;
        clickTime = level.Clock.Now;

        if (controls.Tool is { } tool)
        {
            if (controls.Gate?.IsClickActionAllowed(pos) ?? true) tool.UseOn(pos);
            return;
        }

        initialDragPosition = (x, y);
        fingerPosition = (x, y);
        var obstacle = level.Board[pos].PriorObstacle?.Kind;
        var ignoresPress = obstacle is { IgnoresPress: true };
        var onlyShakes = obstacle is { OnlyShakesOnPress: true };
        if (!ignoresPress) AnimateClick(level.Board[pos]);
        var hasActed = false;
        if (!ignoresPress && !onlyShakes)
        {
            hasActed = controls.OnClick(pos);
            if (!hasActed && isSecondPress) hasActed = controls.OnDoubleClick(pos);
        }

        if (hasActed) Cancel();
        // A drag that was too quick counts as soon as the finger has been down long enough.
        else pendingSwipe = level.Clock.After(MinDragTime, Swipe, level.Life);
    }

    public void Drag(double x, double y)
    {
        fingerPosition = (x, y);
        if (DragTime > MinDragTime) Swipe();
    }

    public void Release(double x, double y)
    {
        fingerPosition = (x, y);
        // A finished swipe counts however quick it was: one slow frame may contain all of it.
        if (IsDragged) Swipe();
        // Press and Swipe clear the position once they have acted.
        var hasActed = initialDragPosition is null;
        // A diagonal drag that ends on its own square is meant as a tap.
        var isTap = !IsDragged || MyBoardManager.RealPositionToSquarePosition(x, y) == pressed;
        // Despite the method's name, a single tap fires a special sweet.
        if (isTap && !hasActed) controls.OnDoubleClick(pressed);
        Cancel();
    }

    /// <summary>Forgets the current press.</summary>
    public void Cancel()
    {
        initialDragPosition = null;
        pendingSwipe?.Cancel();
    }

    private double DragTime => level.Clock.Now - clickTime;

    private (double X, double Y) DragOffset =>
        initialDragPosition is { } start ? (fingerPosition.X - start.X, fingerPosition.Y - start.Y) : default;

    private bool IsDragged
    {
        get
        {
            var (x, y) = DragOffset;
            return x * x + y * y > MinDragSquared;
        }
    }

    /// <summary>
    /// Plays the click animation of an obstacle or a guest. An obstacle ignores the click while it plays a clip that doesn't loop.
    /// </summary>
    private void AnimateClick(MyBoardItemSquareModel square)
    {
        if (square.IsLocked) return;
        var block = level.Blocks.GetSquareGroupBlock(square.Pos);
        if (block is { Kind.IgnoresPress: true }) return;
        var obstacle = (BoardItem?)block ?? square.PriorObstacle;
        if (obstacle is null)
        {
            if (square.Drop is { Kind: { Colour: 0, IsPowerBoost: false } } guest) level.Show(guest, State.Click);
            return;
        }
        var isBusy = obstacle.Playing is { IsRunning: true, Clip.Loops: false };
        if (!isBusy) level.Show(obstacle, State.Click);
    }

    private void Swipe()
    {
        if (initialDragPosition is null || !IsDragged) return;
        var (x, y) = DragOffset;
        var length = Math.Sqrt(x * x + y * y);
        var step = PosFromVector2(x / length, y / length);
        var isDiagonal = step is { SquareCol: not 0, SquareRow: not 0 };
        // A diagonal drag is no swap yet, but it may still bend towards one side.
        if (isDiagonal) return;
        Cancel();
        controls.OnSwap(pressed, step);
    }
}
