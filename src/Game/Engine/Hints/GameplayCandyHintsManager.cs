using Dornapel.Game.Board;
using Dornapel.Platform.Chance;
using Dornapel.Platform.Time;

namespace Dornapel.Game.Engine;

/// <summary>Shows a move to a player who waits, and reshuffles a board that has no move. Every move restarts the wait.</summary>
public sealed class GameplayCandyHintsManager(Level level)
{
    private const double WatchInterval = 10;

    /// <summary>Whether hints are allowed.</summary>
    public bool HintsActivate => !stops.Any;

    /// <summary>Whether the last search found no move to show.</summary>
    public bool HintNotDisplaying { get; private set; }

    /// <summary>The squares that the current hint marks.</summary>
    public IReadOnlyList<MyBoardItemSquarePosition> MarkedSquares => m_animatedCells;

    /// <summary>On the player's last move, suggests boosters in place of a hint. Returns false if it suggests none.</summary>
    public Func<bool>? SearchHammerHint { get; set; }

    /// <summary>The current hint was removed.</summary>
    public event Action? Cleared;

    // With dice of their own, hints don't change which sweets fall.
    private readonly Dice dice = new(seed: 0);
    private readonly Holds stops = new(level.Clock);
    private readonly List<MyBoardItemSquarePosition> m_animatedCells = [];
    private readonly List<BoardItem> m_animatedDropCandyItemControllers = [];
    private Routine? m_timer_IE;

    /// <summary>Starts the first wait. From now on the timer also restarts by itself if it was stopped for too long.</summary>
    internal void Initilized()
    {
        Reset();
        level.Clock.Run(Watch(), level.Life);
    }

    /// <summary>Removes the current hint and restarts the wait.</summary>
    public void Reset()
    {
        ClearData();
        if (level.HasStarted && HintsActivate && !level.IsOver) m_timer_IE = level.Clock.Run(HintTimerIE(), level.Life);
    }

    /// <summary>Releases a hold on the hints and restarts the wait.</summary>
    public void ActivateHints(Hold stop)
    {
        stop.Release();
        Reset();
    }

    /// <summary>Removes the current hint, and shows no other until the hold is released.</summary>
    public Hold DeActivateHints(string owner)
    {
        ClearData();
        return stops.Take(owner);
    }

    /// <summary>Removes the current hint and stops the wait for the next one.</summary>
    public void ClearData()
    {
        m_timer_IE?.Stop();
        m_timer_IE = null;
        foreach (var item in m_animatedDropCandyItemControllers) level.Show(item, State.Idle);
        m_animatedDropCandyItemControllers.Clear();
        m_animatedCells.Clear();
        Cleared?.Invoke();
    }

    private IEnumerable<Wait> HintTimerIE()
    {
        yield return Wait.Seconds(0.5);
        yield return Wait.Until(() => level.IsAtRest, every: 0.25);
        yield return Wait.Seconds(0.5);
        if (level.Search.IsAnyPosibilityMovesLeft)
        {
            HintNotDisplaying = false;
            if (SearchHammerHint?.Invoke() == true) yield break;
            yield return Wait.Seconds(1.5);
            var isShownEarly = IsShowHint();
            if (isShownEarly) yield break;
        }
        // The board may keep changing for a while. In the end it gets a hint or a reshuffle.
        yield return Wait.Until(() => level.IsAtRest && level.State == BoardStateEnum.Unlocked, every: 0.25);
        var isShown = IsShowHint();
        HintNotDisplaying = !isShown;
        if (!isShown) level.Shuffle.ShuffleItem();
    }

    private IEnumerable<Wait> Watch()
    {
        while (true)
        {
            yield return Wait.Seconds(WatchInterval);
            if (m_timer_IE is null && HintsActivate) Reset();
        }
    }

    /// <summary>Shows the best move that there is. Returns false if there is none.</summary>
    private bool IsShowHint()
    {
        if (level.Search.CheckComboHint() is { } combo)
        {
            Animate(combo.Primary, State.TipPrimary, towards: combo.Secondary);
            Animate(combo.Secondary, State.TipSecondary);
            WantToAnimateSquareHint(combo.Primary);
            WantToAnimateSquareHint(combo.Secondary);
        }
        else if (level.Search.SearchPowerUpAvailableHint(dice) is { } tap)
        {
            Animate(tap, State.TipTap);
        }
        else if (level.Search.CheckSwapHint(dice) is { } swap)
        {
            Animate(swap.PrimaryPosition, State.TipPrimary, towards: swap.TargetPosition);
            WantToAnimateSquareHint(swap.TargetPosition);
            foreach (var pos in swap.SecondaryPositions.Where(pos => pos != swap.PrimaryPosition))
            {
                Animate(pos, State.TipSecondary);
                WantToAnimateSquareHint(pos);
            }
        }
        return m_animatedDropCandyItemControllers.Count > 0;
    }

    private void WantToAnimateSquareHint(MyBoardItemSquarePosition pos) => m_animatedCells.Add(pos);

    private void Animate(MyBoardItemSquarePosition pos, string state, MyBoardItemSquarePosition? towards = null)
    {
        var square = level.Board[pos];
        var item = (BoardItem?)square.PriorObstacle ?? square.Drop!;
        level.Show(item, square.HasObstacleItem ? State.Hint : state, towards is { } target ? (target - pos).Angle : 0);
        m_animatedDropCandyItemControllers.Add(item);
    }
}
