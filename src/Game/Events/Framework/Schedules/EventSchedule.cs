using Dornapel.Game.Foundation;
using Dornapel.Game.UI;

namespace Dornapel.Game.Events.Framework;

/// <summary>An event's row in the calendar: its title, its conditions and its days. Its periods depend only on the date.</summary>
/// <param name="EventName">The key that all its stored names begin with. See <see cref="EventKeys"/>.</param>
public sealed record EventSchedule(string EventName)
{
    /// <summary>The longest possible pause between two periods, in days: a leap day may be eight years away.</summary>
    private const int MaxPauseDays = 8 * 366;

    /// <summary>The text key of its title.</summary>
    public string Title { get; init; } = "";

    /// <summary>The picture of its round button.</summary>
    public string Picture { get; init; } = "ui/Calendar";

    /// <summary>The name of a <see cref="UI.Theme"/>.</summary>
    public string Colour { get; init; } = "Pink";

    /// <summary>The level at which the event unlocks.</summary>
    public int UnlockedAt { get; init; } = EventName switch
    {
        EventKeys.BoosterFeast => Globalvariables.BoosterHarvestUnlockLevel,
        EventKeys.TaskHunt => Globalvariables.SantaMissionUnlockLevel,
        EventKeys.CookRush => Globalvariables.HenryFortume,
        EventKeys.BoosterRush => Globalvariables.SantaHatUnlockLevel,
        EventKeys.SecretBox => Globalvariables.SecreatHatUnlockLevel,
        EventKeys.ChefLeague => Globalvariables.StarLeagueLevelRequirement,
        EventKeys.DailyQuests => Globalvariables.DailyQuestUnlockLevel,
        EventKeys.SpinWheel => Globalvariables.LuckySpinUnlockLevel,
        EventKeys.PlayTime => Globalvariables.OnlineRewardUnlocklevel,
        _ => 10,
    };

    public bool IsRequiredLogiIn { get; init; }
    public bool IsNetRequire { get; init; }
    public TimerType TimerType { get; init; } = TimerType.None;
    public DayOfWeek StartDay { get; init; } = DayOfWeek.Monday;
    public DayOfWeek EndDay { get; init; } = DayOfWeek.Thursday;
    public int StartDate { get; init; } = 1;
    public int EndDate { get; init; } = 25;

    /// <summary>Whether a monthly event runs until the last day of the month.</summary>
    public bool IsMonthEndDate { get; init; }

    /// <summary>Whether a monthly event repeats until the end of the month, in rounds as long as the first.</summary>
    public bool IsResetInCurrentInterval { get; init; }

    /// <summary>The offset of the later rounds, in days from the beginning of the month.</summary>
    public int NextTimeOpenDays { get; init; }

    public IReadOnlyList<DayOfWeek> SpecificDays { get; init; } = [];
    public IReadOnlyList<int> DateList { get; init; } = [];

    /// <summary>Ranges of days of the month, each with its first and last day.</summary>
    public IReadOnlyList<int[]> DateIntervalList { get; init; } = [];

    public IReadOnlyList<ActiveMonthDate> ActiveMonthDateList { get; init; } = [];

    public Theme Theme => Array.Find(Themes, theme => theme.Name == Colour) ?? Theme.Pink;

    private static Theme[] Themes => [Theme.Pink, Theme.Blue, Theme.Teal, Theme.Green, Theme.Orange, Theme.Red, Theme.Purple, Theme.Gold];

    /// <summary>Returns null on a day on which the event doesn't run.</summary>
    public EventPeriod? PeriodAt(DateTime time) => TimerType switch
    {
        TimerType.None => EventPeriod.Endless,
        TimerType.Specific => SpecificDays.Contains(time.DayOfWeek) ? EventPeriod.OfDays(time, 1) : null,
        TimerType.Weekly => WeeklyPeriodAt(time),
        _ => PeriodInMonthAt(time),
    };

    /// <summary>The first period that begins after this time. Null if the event always runs, or never again.</summary>
    public EventPeriod? NextAfter(DateTime time) => Search(time, direction: 1, period => period.Start > time);

    /// <summary>The period at this time, or the last one before it.</summary>
    public EventPeriod? LatestAt(DateTime time) => PeriodAt(time) ?? Search(time, direction: -1, _ => true);

    /// <summary>All periods with at least one day in this span, the earliest first.</summary>
    public IEnumerable<EventPeriod> PeriodsIn(EventPeriod span) =>
        Enumerable.Range(0, span.Days).Select(day => PeriodAt(span.Start.AddDays(day))).OfType<EventPeriod>().Distinct();

    /// <summary>The span in which progress must have been stored to count at this time. It may be the whole week or month.</summary>
    public EventPeriod? IntervalAt(DateTime time) => TimerType switch
    {
        TimerType.Weekly => WeeklyIntervalAt(time),
        TimerType.Monthly when !IsResetInCurrentInterval => EventPeriod.MonthOf(time),
        TimerType.Specific or TimerType.SingleDay => EventPeriod.OfDays(time, 1),
        _ => PeriodAt(time),
    };

    public IEnumerable<string> Faults()
    {
        var ranges = DateIntervalList.Concat(ActiveMonthDateList.SelectMany(month => month.DateIntervalList)).ToList();
        var days = DateList.Concat(ActiveMonthDateList.SelectMany(month => month.DateList)).Concat([StartDate, EndDate]);
        List<string> faults =
        [
            .. Check.AtLeast(UnlockedAt, 1, $"{EventName}: unlockedAt"),
            .. Check.AtLeast(NextTimeOpenDays, 0, $"{EventName}: nextTimeOpenDays"),
            .. days.Concat(ranges.SelectMany(range => range)).SelectMany(day => Check.Within(day, 1, 31, $"{EventName}: a day")),
            .. ActiveMonthDateList.SelectMany(month => Check.Within(month.ActiveMonths, 28, 31, $"{EventName}: activeMonths")),
        ];
        var isKnownColour = Array.Exists(Themes, theme => theme.Name == Colour);
        if (!isKnownColour) faults.Add($"{EventName}: take one of the colours {string.Join(", ", Themes.Select(one => one.Name))}.");
        var hasInvalidRange = ranges.Exists(range => range is not [var first, var last] || first > last);
        var endsBeforeStart = !IsMonthEndDate && StartDate > EndDate;
        if (hasInvalidRange || endsBeforeStart) faults.Add($"{EventName}: a range is a first day and a last one, as in [11, 14].");

        var anyTime = DateTime.UnixEpoch;
        if (faults.Count == 0 && LatestAt(anyTime) is null) faults.Add($"{EventName}: it never runs. Give it days.");
        return faults;
    }

    private bool EndsInNextWeek => EventPeriod.DaysBetween(DayOfWeek.Monday, EndDay) < EventPeriod.DaysBetween(DayOfWeek.Monday, StartDay);

    private bool CheckIsActiveDay(DayOfWeek day) => EventPeriod.DaysBetween(StartDay, day) <= EventPeriod.DaysBetween(StartDay, EndDay);

    private EventPeriod? WeeklyPeriodAt(DateTime time)
    {
        if (!CheckIsActiveDay(time.DayOfWeek)) return null;
        var start = time.AddDays(-EventPeriod.DaysBetween(StartDay, time.DayOfWeek));
        return EventPeriod.OfDays(start, EventPeriod.DaysBetween(StartDay, EndDay) + 1);
    }

    private EventPeriod WeeklyIntervalAt(DateTime time)
    {
        if (EndsInNextWeek && LatestAt(time) is { } latest) return EventPeriod.OfDays(latest.Start, 7);
        return EventPeriod.WeekOf(time);
    }

    private EventPeriod? PeriodInMonthAt(DateTime time)
    {
        var month = EventPeriod.MonthOf(time);
        foreach (var (first, last) in RangesIn(month.Days))
        {
            if (first <= time.Day && time.Day <= last)
                return EventPeriod.OfDays(month.Start.AddDays(first - 1), Math.Min(last, month.Days) - first + 1);
        }

        return null;
    }

    private IEnumerable<(int First, int Last)> RangesIn(int daysOfMonth)
    {
        var additional = ActiveMonthDateList.FirstOrDefault(list => list.ActiveMonths == daysOfMonth);
        return TimerType switch
        {
            TimerType.SingleDay => DateList.Concat(additional?.DateList ?? []).Select(day => (day, day)),
            TimerType.MoreThanOneDay => DateIntervalList.Concat(additional?.DateIntervalList ?? []).Select(range => (range[0], range[1])),
            _ => MonthlyRanges(daysOfMonth),
        };
    }

    private IEnumerable<(int First, int Last)> MonthlyRanges(int daysOfMonth)
    {
        var last = IsMonthEndDate ? daysOfMonth : EndDate;
        var length = last - StartDate + 1;
        yield return (StartDate, last);
        if (!IsResetInCurrentInterval || length < 1) yield break;
        // The month is divided into rounds from its first day. A round that would begin on the last day is left out.
        for (var first = NextTimeOpenDays + length + 1; first < daysOfMonth; first += length)
        {
            var end = first + length - 1;
            // After the days 3 to 9, the event continues on the 10th, with the rest of the round from 8 to 14. If no more than one day is
            // left, not counting those of the offset, it waits for the next round.
            var daysLeft = end - last - NextTimeOpenDays;
            if (first > last || daysLeft > 1) yield return (Math.Max(first, last + 1), end);
        }
    }

    private EventPeriod? Search(DateTime from, int direction, Func<EventPeriod, bool> fits)
    {
        if (TimerType == TimerType.None) return null;
        for (var day = 1; day <= MaxPauseDays; day++)
            if (PeriodAt(from.AddDays(day * direction)) is { } period && fits(period)) return period;
        return null;
    }
}
