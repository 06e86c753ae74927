namespace Dornapel.Game.Events.Framework;

/// <summary>One round of an event. Its start is its identity.</summary>
/// <param name="End">The first moment that is no longer in it: a midnight.</param>
public readonly record struct EventPeriod(DateTime Start, DateTime End)
{
    /// <summary>The one period of an event that always runs.</summary>
    public static readonly EventPeriod Endless = new(DateTime.MinValue, DateTime.MaxValue);

    public long Id => Start.Ticks;

    public bool IsEndless => End == DateTime.MaxValue;

    public int Days => (End - Start).Days;

    public static EventPeriod OfDays(DateTime first, int days) => new(first.Date, first.Date.AddDays(days));

    /// <summary>From Monday to Sunday.</summary>
    public static EventPeriod WeekOf(DateTime time) => OfDays(time.AddDays(-DaysBetween(DayOfWeek.Monday, time.DayOfWeek)), 7);

    public static EventPeriod MonthOf(DateTime time) => OfDays(time.AddDays(1 - time.Day), DateTime.DaysInMonth(time.Year, time.Month));

    /// <summary>Counted forward: from Friday to Tuesday it is 4.</summary>
    public static int DaysBetween(DayOfWeek from, DayOfWeek to) => (to - from + 7) % 7;

    /// <summary>
    /// Whether two players' starts, in ticks, are of one period. Those of a tester's making begin at any hour of their day, and the next
    /// period may begin on the day after.
    /// </summary>
    public static bool IsSame(long start, long other) => start / TimeSpan.TicksPerDay == other / TimeSpan.TicksPerDay;

    /// <summary>Null for any text that <see cref="ToText"/> has not written.</summary>
    public static EventPeriod? Parse(string? text) =>
        text?.Split(' ') is [var start, var end] && Moment(start) is { } first && Moment(end) is { } last ? new(first, last) : null;

    public bool Contains(DateTime time) => Start <= time && time < End;

    public string ToText() => $"{Start.Ticks} {End.Ticks}";

    /// <summary>A moment that is stored as its ticks; null when the text is none.</summary>
    internal static DateTime? Moment(string ticks) =>
        long.TryParse(ticks, out var count) && count >= 0 && count <= DateTime.MaxValue.Ticks ? new(count, DateTimeKind.Utc) : null;
}
