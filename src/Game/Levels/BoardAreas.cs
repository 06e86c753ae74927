using Dornapel.Game.Board;
using Dornapel.Game.Engine;
using Dornapel.Platform.Time;

namespace Dornapel.Game.Levels;

/// <summary>Leads through a board that is played one area after another.</summary>
public sealed class BoardAreas(Level level)
{
    private const double SquaresPerSecond = 5;
    private const double LookAround = 1;

    /// <summary>The way of the view from one area's first square to the next one's.</summary>
    public EasedMotion? Slide { get; private set; }

    /// <summary>The view sets out for another area.</summary>
    public event Action? SlideBegins;

    /// <summary>Whether the player waits for the next area.</summary>
    public bool IsBoardMoving { get; private set; }

    /// <summary>An area that goes on into the next one is about to be left: what would reach over the border goes.</summary>
    public event Action? Leaving;

    /// <summary>Asked once more when all has come to rest: what was still in the air may have brought more to collect.</summary>
    public Func<bool> IsDone { get; init; } = () => true;

    private readonly MyBoardManager board = level.Board;

    /// <summary>Before a tour the last area is seen.</summary>
    public void ShowLast() => board.ActiveArea = board.BoardBaseAreas[^1];

    /// <summary>Shows all areas, from the last one to the first.</summary>
    public IEnumerable<Wait> StartMultipleBoardAnimation()
    {
        yield return Wait.Seconds(LookAround);
        for (var next = board.BoardBaseAreas.Count - 2; next >= 0; next--)
            yield return Wait.Seconds(BoardMoveAnimation(board.BoardBaseAreas[next]));
        // What came to rest meanwhile could not match: the eye was elsewhere.
        level.Matches.CheckAll();
    }

    /// <summary>Moves on to the next area, once everything rests. On the last one nothing happens.</summary>
    public void NextBoardArea()
    {
        if (board.IsLastBoardIndex || IsBoardMoving) return;
        IsBoardMoving = true;
        level.Clock.Run(Advance(), level.Life);
    }

    private IEnumerable<Wait> Advance()
    {
        using var input = level.LockUserInterActionActions("NextBoardArea");
        var hints = level.Hints.DeActivateHints("NextBoardArea");
        level.Controls.TerminateSelection();
        yield return Wait.Seconds(LookAround);
        yield return Wait.Until(() => level.IsSettled, every: 0.25);
        if (MayLeave() && !board.ActiveArea.IsSeparated)
        {
            TriggerObstacles();
            yield return Wait.Until(() => level.IsSettled, every: 0.25);
        }
        if (!MayLeave())
        {
            IsBoardMoving = false;
            level.Hints.ActivateHints(hints);
            yield break;
        }
        board.LastLeftArea = board.ActiveArea.Index;
        var seconds = BoardMoveAnimation(board.BoardBaseAreas[IndexOfActiveArea + 1]);
        FireActiveBoardChange();
        using var running = level.Running.AsignAnimation("NextBoardArea");
        yield return Wait.Seconds(seconds);
        IsBoardMoving = false;
        level.Hints.ActivateHints(hints);
        level.Matches.CheckAll();

        // What was still falling may have won the level: that is celebrated here.
        bool MayLeave() => level.State != BoardStateEnum.Complete && IsDone();
    }

    // Whatever fails in there, the board has to arrive.
    private void FireActiveBoardChange()
    {
        try
        {
            level.Events.RaiseOnActiveBoardChangeSignal();
        }
        catch (Exception e)
        {
            level.Log.Error($"Error In : {e}");
        }
    }

    private void TriggerObstacles()
    {
        Leaving?.Invoke();
        foreach (var square in board)
            if (square.PriorObstacle is { Kind.GoesWithItsArea: true }) level.Obstacles.RemoveObstacle(square);
    }

    private int IndexOfActiveArea => board.BoardBaseAreas.TakeWhile(area => area != board.ActiveArea).Count();

    private double BoardMoveAnimation(MultiBoardBaseModel area)
    {
        var from = board.ActiveArea.StartPosition;
        var to = area.StartPosition;
        var duration = (to - from).Magnitude / SquaresPerSecond;
        Slide = new EasedMotion(level.Clock.Now, duration, from.ToVector2(), to.ToVector2(), AutoEase.Linear);
        board.ActiveArea = area;
        SlideBegins?.Invoke();
        return duration;
    }
}
