using Dornapel.Game.Foundation;
using Dornapel.Game.PlayerData;
using Dornapel.Game.UI;
using Dornapel.Platform.Time;

namespace Dornapel.Game.Economy;

/// <summary>
/// The endless treasure runs and rests in turns. One begins at the first homecoming after the last rest, on one of its days, and with it
/// the chains begin anew.
/// </summary>
public sealed class StaticEndlessTreasureEventTimer(GameRoot game, EndlessTreasureData data)
{
    public const string ChefEndlessTreasureEventStatus = nameof(ChefEndlessTreasureEventStatus);
    public const string ChefEndlessTreasureEventTimerKey = nameof(ChefEndlessTreasureEventTimerKey);
    public const string ChefEndlessTreasureEventUnlockedKey = nameof(ChefEndlessTreasureEventUnlockedKey);

    /// <summary>
    /// The day on which the present turn began, and the second by the clock: a day is long where one was ahead. No moment that
    /// <see cref="Days"/> would put right, for it is a name.
    /// </summary>
    public const string TurnKey = "EndlessTreasureTurn";

    public enum State
    {
        None,
        Running,

        /// <summary>It rests.</summary>
        Finished,
    }

    /// <summary>Its row in the events' calendar. In a game without one, it is there at every level and on every day.</summary>
    public IEventTimer? weekTimer { get; set; }

    /// <summary>It runs, its time is not over, and today is one of its days.</summary>
    public bool IsOpen => IsUnlocked && GetCurrentState() == State.Running && Left > TimeSpan.Zero && IsToday;

    /// <summary>With its turn, or with the last of its days if that comes sooner.</summary>
    public EndTime EndsAt => !IsOpen ? EndTime.NotRunning : EndTime.Sooner(
        game.Timers.End(ChefEndlessTreasureEventTimerKey) ?? EndTime.NotRunning, weekTimer?.EndsAt ?? EndTime.Never);

    /// <summary>Until it comes back, on its days; null while it is there. After nothing is left it waits for the next homecoming.</summary>
    public TimeSpan? Rest => !IsUnlocked || !IsToday ? null : GetCurrentState() switch
    {
        State.Running => null,
        State.Finished => Left,
        _ => TimeSpan.Zero,
    };

    /// <summary>The player has not looked at it in this turn.</summary>
    public bool IsEventFreshUnlocked => !Prefs.HasKey(ChefEndlessTreasureEventUnlockedKey);

    private bool IsUnlocked => weekTimer?.IsEventIsUnlocked != false;

    private bool IsToday => weekTimer?.IsEventIsActive != false;

    private TimeSpan Left => game.Timers.Left(ChefEndlessTreasureEventTimerKey);

    private SPrefs Prefs => game.SPrefs;

    public State GetCurrentState() => Prefs.GetString(ChefEndlessTreasureEventStatus) switch
    {
        nameof(State.Running) => State.Running,
        nameof(State.Finished) => State.Finished,
        _ => State.None,
    };

    public void EventOpenOnce() => Prefs.SetBool(ChefEndlessTreasureEventUnlockedKey, true);

    /// <summary>Begins a running turn when there is none, or when the rest is over. True when it runs.</summary>
    public bool CheckEventStatus()
    {
        if (!IsUnlocked) return false;
        // A clock that has leapt puts the turn aside before it can end it.
        _ = game.Days.Today;
        if (Left.TotalSeconds < 1) EventEnds();
        if (GetCurrentState() == State.None && IsToday) StartTimer(State.Running, TimeSpan.FromMinutes(data.EventTimeInMinutes));
        else if (Prefs.HasKey(TurnKey)) CatchUp();
        StoreWhetherItRuns();
        return GetCurrentState() == State.Running;
    }

    /// <summary>Ends each turn when its time is over, for as long as it is run.</summary>
    public IEnumerable<Wait> TimerRunning()
    {
        while (IsUnlocked && GetCurrentState() != State.None)
        {
            // A clock that has leapt puts the turn aside before it can end it.
            _ = game.Days.Today;
            if (Left.TotalSeconds < 1) EventEnds();
            yield return Wait.Seconds(1);
        }
    }

    /// <summary>After running it rests, from then on, however late that is noticed. After resting it waits for the next check.</summary>
    public void EventEnds()
    {
        var now = game.Calendar.Now;
        var end = game.Timers.End(ChefEndlessTreasureEventTimerKey);
        var rest = (end < now ? end.Value : now).AddMinutes(data.EventHoldInMinutes) - now;
        if (GetCurrentState() == State.Running && rest > TimeSpan.Zero) StartTimer(State.Finished, rest);
        else SetCurrentState(State.None);
    }

    /// <summary>Each offer of a chain is paid once in a turn, on whichever device. The deed counts what was left out too.</summary>
    internal string DeedOf(SidePanels panel) => PaidDeeds.Of(EndlessTreasure.KeyOf(panel), Prefs.GetString(TurnKey));

    /// <summary>Another device may have gone on with one chain, and this one with another, or each in a turn of its own.</summary>
    private void CatchUp()
    {
        foreach (var panel in Enum.GetValues<SidePanels>())
            if (game.PaidDeeds.TimesDone(DeedOf(panel)) is var claimed && claimed != Prefs.GetInt(EndlessTreasure.KeyOf(panel)))
                Prefs.SetInt(EndlessTreasure.KeyOf(panel), claimed);
    }

    private void ResetSaleOfferData()
    {
        foreach (var panel in Enum.GetValues<SidePanels>()) Prefs.SetInt(EndlessTreasure.KeyOf(panel), 0);
        Prefs.DeleteKey(ChefEndlessTreasureEventUnlockedKey);
        // A day's first turn is the same on all devices, also on one that begins it offline.
        var today = $"{game.Days.Today.DayNumber}";
        var isFirst = PaidDeeds.RecordOf(Prefs.GetString(TurnKey)) != today;
        Prefs.SetString(TurnKey, PaidDeeds.Of(today, $"{(isFirst ? 0 : game.Calendar.Now.Ticks / TimeSpan.TicksPerSecond)}"));
    }

    private void SetCurrentState(State state) => Prefs.SetString(ChefEndlessTreasureEventStatus, $"{state}");

    private void StartTimer(State turn, TimeSpan time) => Prefs.InOneWrite(() =>
    {
        SetCurrentState(turn);
        StoreWhetherItRuns();
        if (turn == State.Running) ResetSaleOfferData();
        game.Timers.SetTimer(ChefEndlessTreasureEventTimerKey, time, asTicks: true);
    });

    private void StoreWhetherItRuns() => Prefs.SetString(
        DBKeys.IsCurretlyRunningEndlessTreasureEvent, $"{(GetCurrentState() == State.Running ? ActiveStatus.Yes : ActiveStatus.No)}");
}
