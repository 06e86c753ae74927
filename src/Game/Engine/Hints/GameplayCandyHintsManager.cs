using Dornapel.Game.Board;
using Dornapel.Platform.Chance;
using Dornapel.Platform.Time;

namespace Dornapel.Game.Engine;

/// <summary>
/// Shows a move to a player who waits, and hands a board without any move to the reshuffle. Every move starts the wait anew.
/// </summary>
public sealed class GameplayCandyHintsManager(Level level)
{
    private const double WatchInterval = 10;

    /// <summary>Who keeps hints from coming.</summary>
    public Holds Stops { get; } = new(level.Clock);

    /// <summary>The squares that are marked now.</summary>
    public IReadOnlyList<MyBoardItemSquarePosition> MarkedSquares => marked;

    /// <summary>Points at a booster that would help with the last move, instead of a move. False when none would.</summary>
    public Func<bool>? SearchHammerHint { get; set; }

    /// <summary>Whatever was shown is taken away.</summary>
    public event Action? Cleared;

    // A player who waits gets the same sweets as one who does not.
    private readonly Dice dice = new(0);
    private readonly List<MyBoardItemSquarePosition> marked = [];
    private readonly List<BoardItem> animated = [];
    private Routine? timer;

    /// <summary>The first wait. From now on a timer that somebody has stopped and forgotten comes back by itself.</summary>
    internal void Start()
    {
        Reset();
        level.Clock.Run(Watch(), level.Life);
    }

    /// <summary>Takes shown hints away and begins to wait again.</summary>
    public void Reset()
    {
        ClearData();
        var isOver = level.State is BoardStateEnum.Complete or BoardStateEnum.Fail;
        if (level.HasStarted && !Stops.Any && !isOver) timer = level.Clock.Run(HintTimer(), level.Life);
    }

    /// <summary>Lets go of a hold on the hints.</summary>
    public void ActivateHints(Hold stop)
    {
        stop.Release();
        Reset();
    }

    public Hold DeActivateHints(string owner)
    {
        ClearData();
        return Stops.Take(owner);
    }

    public void ClearData()
    {
        timer?.Stop();
        timer = null;
        foreach (var item in animated) level.Show(item, State.Idle);
        animated.Clear();
        marked.Clear();
        Cleared?.Invoke();
    }

    private IEnumerable<Wait> HintTimer()
    {
        yield return Wait.Seconds(0.5);
        yield return Wait.Until(() => level.IsAtRest, every: 0.25);
        yield return Wait.Seconds(0.5);
        if (level.Search.IsAnyPosibilityMovesLeft)
        {
            if (SearchHammerHint?.Invoke() == true) yield break;
            yield return Wait.Seconds(1.5);
            if (ShowHint()) yield break;
        }
        // The board may change all the while; whatever it comes to, it gets a hint or a reshuffle.
        yield return Wait.Until(() => level.IsAtRest && level.State == BoardStateEnum.Unlocked, every: 0.25);
        if (!ShowHint()) level.Shuffle.ShuffleItem();
    }

    private IEnumerable<Wait> Watch()
    {
        while (true)
        {
            yield return Wait.Seconds(WatchInterval);
            if (timer is null && !Stops.Any) Reset();
        }
    }

    private bool ShowHint()
    {
        if (level.Search.CheckComboHint() is { } combo)
        {
            Animate(combo.Primary, State.TipPrimary, towards: combo.Secondary);
            Animate(combo.Secondary, State.TipSecondary);
            marked.AddRange([combo.Primary, combo.Secondary]);
        }
        else if (level.Search.SearchPowerUpAvailableHint(dice) is { } tap)
        {
            Animate(tap, State.TipTap);
        }
        else if (level.Search.CheckSwapHint(dice) is { } swap)
        {
            Animate(swap.PrimaryPosition, State.TipPrimary, towards: swap.TargetPosition);
            marked.Add(swap.TargetPosition);
            foreach (var pos in swap.SecondaryPositions.Where(pos => pos != swap.PrimaryPosition))
            {
                Animate(pos, State.TipSecondary);
                marked.Add(pos);
            }
        }
        return animated.Count > 0;
    }

    private void Animate(MyBoardItemSquarePosition pos, string state, MyBoardItemSquarePosition? towards = null)
    {
        var square = level.Board[pos];
        var item = (BoardItem?)square.PriorObstacle ?? square.Drop!;
        level.Show(item, square.HasObstacleItem ? State.Hint : state, towards is { } target ? (target - pos).Angle : 0);
        animated.Add(item);
    }
}
