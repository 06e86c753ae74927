namespace Dornapel.Game.Events.Framework;

/// <summary>One round of an event, identified by its start.</summary>
/// <param name="End">The midnight that ends the last day. This moment no longer belongs to the period.</param>
public readonly record struct EventPeriod(DateTime Start, DateTime End)
{
    /// <summary>The only period of an event that always runs.</summary>
    public static readonly EventPeriod Endless = new(DateTime.MinValue, DateTime.MaxValue);

    public long Id => Start.Ticks;

    public bool IsEndless => End == DateTime.MaxValue;

    public int Days => (End - Start).Days;

    public static EventPeriod OfDays(DateTime first, int days) => new(first.Date, first.Date.AddDays(days));

    /// <summary>From Monday to Sunday.</summary>
    public static EventPeriod WeekOf(DateTime time) => OfDays(time.AddDays(-DaysBetween(DayOfWeek.Monday, time.DayOfWeek)), 7);

    public static EventPeriod MonthOf(DateTime time) => OfDays(time.AddDays(1 - time.Day), DateTime.DaysInMonth(time.Year, time.Month));

    /// <summary>Counts forward: from Friday to Tuesday there are 4 days.</summary>
    public static int DaysBetween(DayOfWeek from, DayOfWeek to) => (to - from + 7) % 7;

    /// <summary>
    /// Whether the starts of two players' periods, in ticks, belong to the same period. Only the day is compared, because a tester can
    /// start a period at any hour.
    /// </summary>
    public static bool IsSame(long start, long other) => start / TimeSpan.TicksPerDay == other / TimeSpan.TicksPerDay;

    /// <summary>Reads a text written by <see cref="ToText"/>, and returns null for any other.</summary>
    public static EventPeriod? Parse(string? text) =>
        text?.Split(' ') is [var start, var end] && Moment(start) is { } first && Moment(end) is { } last ? new(first, last) : null;

    public bool Contains(DateTime time) => Start <= time && time < End;

    public string ToText() => $"{Start.Ticks} {End.Ticks}";

    /// <summary>Reads a time that is stored in ticks, or returns null if the text is invalid.</summary>
    internal static DateTime? Moment(string ticks) =>
        long.TryParse(ticks, out var count) && count >= 0 && count <= DateTime.MaxValue.Ticks ? new(count, DateTimeKind.Utc) : null;
}
