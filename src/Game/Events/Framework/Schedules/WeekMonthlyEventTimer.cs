using Dornapel.Game.Economy;
using Dornapel.Game.Foundation;

namespace Dornapel.Game.Events.Framework;

/// <summary>An event's schedule for this player at the current time. Nothing is cached, so it is never out of date.</summary>
public sealed partial class WeekMonthlyEventTimer(GameRoot game, EventSchedule schedule) : IEventTimer
{
    public EventSchedule Schedule => schedule;

    public string EventName => schedule.EventName;

    public int UnlockedAt => schedule.UnlockedAt;

    /// <summary>The current period, regardless of the player's level. Null between two periods.</summary>
    public EventPeriod? Period
    {
        get
        {
            var now = GetTimeNow;
            var planned = schedule.PeriodAt(now);
            if (Trial is not { } trial || now < trial.Start) return planned;
            if (now < trial.End) return trial;
            // A planned period that began before the trial's end doesn't resume after it.
            return planned is { IsEndless: false } period && period.Start < trial.End ? null : planned;
        }
    }

    /// <summary>The next period. Null for an event that always runs or never runs again.</summary>
    public EventPeriod? Next => schedule.NextAfter(GetTimeNow);

    /// <summary>The current period. Between two periods, the previous one.</summary>
    public EventPeriod? Latest => Period ?? schedule.LatestAt(GetTimeNow);

    public bool IsEventIsActive => Period is not null;

    public bool IsEventIsUnlocked => game.MyDB.CurrentLevel >= UnlockedAt;

    public bool IsEventActiveAndUnlocked => IsEventIsUnlocked && IsEventIsActive;

    public EndTime EndsAt => Period is { } period ? period.End : EndTime.NotRunning;

    public TimeSpan? UntilNext => Next?.Start - GetTimeNow;

    /// <summary>The current time. Turning the clock back doesn't repeat a period.</summary>
    public DateTime GetTimeNow => game.Days.Now;

    public DateTime GetEventStartDateTime => Latest?.Start ?? GetTimeNow;

    /// <summary>The last second of the period.</summary>
    public DateTime GetEventEndDateTime => Latest?.End.AddSeconds(-1) ?? GetTimeNow;

    /// <summary>
    /// The span in which a stored date belongs to the current period. It starts at midnight, because scores are stored without a time.
    /// </summary>
    internal EventPeriod? Interval =>
        Trial is { } trial && trial.Contains(GetTimeNow) ? trial with { Start = trial.Start.Date } : schedule.IntervalAt(GetTimeNow);

    /// <summary>A period that a tester has started or cut short. It replaces the one in the calendar.</summary>
    private EventPeriod? Trial
    {
        get => EventPeriod.Parse(game.SPrefs.GetString($"{EventName}_TestPeriod"));
        set => game.SPrefs.SetString($"{EventName}_TestPeriod", value?.ToText() ?? "");
    }

    internal void BeginTrial(int days) => Trial = new(GetTimeNow, GetTimeNow.Date.AddDays(days));

    internal void EndPeriod()
    {
        if (Period is { IsEndless: false } period) Trial = period with { End = GetTimeNow };
    }
}
