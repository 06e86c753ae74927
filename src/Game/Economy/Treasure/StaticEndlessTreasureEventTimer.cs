using Dornapel.Game.Foundation;
using Dornapel.Game.PlayerData;
using Dornapel.Game.UI;
using Dornapel.Platform.Time;

namespace Dornapel.Game.Economy;

/// <summary>
/// The turns of the endless treasure. In each turn it runs for some hours, and then it rests. After the rest, the next turn starts when
/// the player comes home on one of the treasure's days. All chains then start again.
/// </summary>
public sealed class StaticEndlessTreasureEventTimer(GameRoot game, EndlessTreasureData data)
{
    public const string ChefEndlessTreasureEventStatus = nameof(ChefEndlessTreasureEventStatus);
    public const string ChefEndlessTreasureEventTimerKey = nameof(ChefEndlessTreasureEventTimerKey);
    public const string ChefEndlessTreasureEventUnlockedKey = nameof(ChefEndlessTreasureEventUnlockedKey);

    /// <summary>
    /// The key of the current turn's id: the day on which the turn began and, for later turns of that day, also the time. The id isn't
    /// stored as a date, because <see cref="Days"/> changes stored dates when it corrects a wrong clock.
    /// </summary>
    public const string TurnKey = "EndlessTreasureTurn";

    public enum State
    {
        None,
        Running,

        /// <summary>The treasure rests until its next turn.</summary>
        Finished,
    }

    /// <summary>
    /// The treasure's entry in the events' calendar. Without an entry, the treasure is available at every level and on every day.
    /// </summary>
    public IEventTimer? weekTimer { get; set; }

    /// <summary>Whether a turn is running, has time left, and today is one of the treasure's days.</summary>
    public bool IsOpen => IsUnlocked && GetCurrentState() == State.Running && Left > TimeSpan.Zero && IsToday;

    /// <summary>The end of the turn, or of the treasure's period in the calendar if that comes first.</summary>
    public EndTime EndsAt => !IsOpen ? EndTime.NotRunning : EndTime.Sooner(
        game.Timers.End(ChefEndlessTreasureEventTimerKey) ?? EndTime.NotRunning, weekTimer?.EndsAt ?? EndTime.Never);

    /// <summary>
    /// The time until the next turn, or null if a turn is running, the treasure is locked, or today isn't one of its days. At zero, the
    /// next turn starts when the player comes home.
    /// </summary>
    public TimeSpan? Rest
    {
        get
        {
            if (!IsUnlocked || !IsToday) return null;
            return GetCurrentState() switch
            {
                State.Running => null,
                State.Finished => Left,
                _ => TimeSpan.Zero,
            };
        }
    }

    /// <summary>Whether the player has yet to open the treasure in this turn.</summary>
    public bool IsEventFreshUnlocked => !Prefs.HasKey(ChefEndlessTreasureEventUnlockedKey);

    private bool IsUnlocked => weekTimer is null || weekTimer.IsEventIsUnlocked;

    private bool IsToday => weekTimer is null || weekTimer.IsEventIsActive;

    private TimeSpan Left => game.Timers.Left(ChefEndlessTreasureEventTimerKey);

    private SPrefs Prefs => game.SPrefs;

    public State GetCurrentState() => Prefs.GetString(ChefEndlessTreasureEventStatus) switch
    {
        nameof(State.Running) => State.Running,
        nameof(State.Finished) => State.Finished,
        _ => State.None,
    };

    /// <summary>Remembers that the player has opened the treasure in this turn.</summary>
    public void EventOpenOnce() => Prefs.SetBool(ChefEndlessTreasureEventUnlockedKey, true);

    /// <summary>Starts a turn if the rest is over and today is one of the treasure's days. Returns whether a turn is running.</summary>
    public bool CheckEventStatus()
    {
        if (!IsUnlocked) return false;
        EndIfTimeIsUp();
        if (GetCurrentState() == State.None && IsToday) StartTimer(State.Running, TimeSpan.FromMinutes(data.EventTimeInMinutes));
        else if (Prefs.HasKey(TurnKey)) CatchUp();
        StoreActiveStatus();
        return GetCurrentState() == State.Running;
    }

    /// <summary>Checks every second whether the turn or the rest is over.</summary>
    public IEnumerable<Wait> TimerRunning()
    {
        while (IsUnlocked && GetCurrentState() != State.None)
        {
            EndIfTimeIsUp();
            yield return Wait.Seconds(1);
        }
    }

    /// <summary>
    /// Ends the turn or the rest. A rest begins at the end of its turn, even if that is noticed late. After the rest, the next check starts
    /// a turn.
    /// </summary>
    public void EventEnds()
    {
        var now = game.Calendar.Now;
        var end = game.Timers.End(ChefEndlessTreasureEventTimerKey);
        var restStart = end < now ? end.Value : now;
        var rest = restStart.AddMinutes(data.EventHoldInMinutes) - now;
        if (GetCurrentState() == State.Running && rest > TimeSpan.Zero) StartTimer(State.Finished, rest);
        else SetCurrentState(State.None);
    }

    /// <summary>The deed that counts the offers of a chain in this turn, so that each offer is paid once on all devices together.</summary>
    /// <remarks>Skipped offers count too.</remarks>
    internal string DeedOf(SidePanels panel) => PaidDeeds.Of(EndlessTreasure.KeyOf(panel), Prefs.GetString(TurnKey));

    private void EndIfTimeIsUp()
    {
        // If the clock has jumped to a distant day, reading the day sets the turn aside until the clock is right again.
        _ = game.Days.Today;
        if (Left.TotalSeconds < 1) EventEnds();
    }

    /// <summary>Moves each chain to the position that all devices together have reached in this turn.</summary>
    private void CatchUp()
    {
        foreach (var panel in Enum.GetValues<SidePanels>())
        {
            var claimed = game.PaidDeeds.TimesDone(DeedOf(panel));
            if (claimed != Prefs.GetInt(EndlessTreasure.KeyOf(panel))) Prefs.SetInt(EndlessTreasure.KeyOf(panel), claimed);
        }
    }

    private void ResetSaleOfferData()
    {
        foreach (var panel in Enum.GetValues<SidePanels>()) Prefs.SetInt(EndlessTreasure.KeyOf(panel), 0);
        Prefs.DeleteKey(ChefEndlessTreasureEventUnlockedKey);

        // The first turn of a day has the same id on all devices, even on one that starts it offline.
        var today = $"{game.Days.Today.DayNumber}";
        var dayOfLastTurn = PaidDeeds.RecordOf(Prefs.GetString(TurnKey));
        var isFirstOfDay = dayOfLastTurn != today;
        var startSecond = isFirstOfDay ? 0 : game.Calendar.Now.Ticks / TimeSpan.TicksPerSecond;
        Prefs.SetString(TurnKey, PaidDeeds.Of(today, $"{startSecond}"));
    }

    private void SetCurrentState(State state) => Prefs.SetString(ChefEndlessTreasureEventStatus, $"{state}");

    private void StartTimer(State state, TimeSpan time) => Prefs.InOneWrite(() =>
    {
        SetCurrentState(state);
        StoreActiveStatus();
        if (state == State.Running) ResetSaleOfferData();
        game.Timers.SetTimer(ChefEndlessTreasureEventTimerKey, time, asTicks: true);
    });

    private void StoreActiveStatus() => Prefs.SetString(
        DBKeys.IsCurretlyRunningEndlessTreasureEvent, $"{(GetCurrentState() == State.Running ? ActiveStatus.Yes : ActiveStatus.No)}");
}
