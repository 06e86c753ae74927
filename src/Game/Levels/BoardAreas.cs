using Dornapel.Game.Board;
using Dornapel.Game.Engine;
using Dornapel.Platform.Time;

namespace Dornapel.Game.Levels;

/// <summary>Moves a board of several areas from one area to the next.</summary>
public sealed class BoardAreas(Level level)
{
    private const double SquaresPerSecond = 5;
    private const double SecondsToLookAround = 1;

    /// <summary>The motion of the view from one area's <see cref="MultiBoardBaseModel.StartPosition"/> to another's.</summary>
    public EasedMotion? Slide { get; private set; }

    /// <summary>The view starts to move to another area.</summary>
    public event Action? SlideBegins;

    /// <summary>Whether the player waits for the next area.</summary>
    public bool IsBoardMoving { get; private set; }

    /// <summary>
    /// An area that isn't separated from the next one is about to be left. Listeners remove what would reach over the border.
    /// </summary>
    public event Action? Leaving;

    /// <summary>
    /// Whether the area has nothing left to collect. Asked again once the board is at rest, as falling sweets may bring more.
    /// </summary>
    public Func<bool> IsDone { get; init; } = () => true;

    private readonly MyBoardManager board = level.Board;

    /// <summary>Shows the last area, where <see cref="StartMultipleBoardAnimation"/> begins.</summary>
    public void ShowLast() => board.ActiveArea = board.BoardBaseAreas[^1];

    /// <summary>Shows all areas, from the last one to the first.</summary>
    public IEnumerable<Wait> StartMultipleBoardAnimation()
    {
        yield return Wait.Seconds(SecondsToLookAround);
        for (var index = board.BoardBaseAreas.Count - 2; index >= 0; index--)
        {
            var duration = BoardMoveAnimation(board.BoardBaseAreas[index]);
            yield return Wait.Seconds(duration);
        }

        // Matches are only looked for in the active area, so sweets that came to rest meanwhile are still unchecked.
        level.Matches.CheckAll();
    }

    /// <summary>Moves to the next area as soon as the board is at rest. Does nothing on the last area.</summary>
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
        yield return Wait.Seconds(SecondsToLookAround);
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
        board.LastFinishedArea = board.ActiveArea.Index;
        var duration = BoardMoveAnimation(NextArea);
        FireActiveBoardChange();
        using var running = level.Running.AsignAnimation("NextBoardArea");
        yield return Wait.Seconds(duration);

        IsBoardMoving = false;
        level.Hints.ActivateHints(hints);
        level.Matches.CheckAll();

        // Sweets that were still falling may have won the level. The win is then celebrated in this area.
        bool MayLeave() => level.State != BoardStateEnum.Complete && IsDone();
    }

    // The board has to arrive even if a listener fails.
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

    /// <summary>Removes everything in the active area that would reach over its border.</summary>
    private void TriggerObstacles()
    {
        Leaving?.Invoke();
        foreach (var square in board)
            if (square.PriorObstacle is { Kind.IsRemovedWithArea: true }) level.Obstacles.RemoveObstacle(square);
    }

    private MultiBoardBaseModel NextArea => board.BoardBaseAreas.SkipWhile(area => area != board.ActiveArea).ElementAt(1);

    /// <summary>Starts to move the view to an area. Returns the duration in seconds.</summary>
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
