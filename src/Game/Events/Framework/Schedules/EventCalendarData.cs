using Dornapel.Game.Foundation;

namespace Dornapel.Game.Events.Framework;

/// <summary>The schedules of all events, in display order.</summary>
public sealed record EventCalendarData(IReadOnlyList<EventSchedule> Events) : IFigures
{
    public static string File => "event-calendar.json";

    /// <summary>Returns the event's schedule. An event without a row always runs, from its default level on.</summary>
    public EventSchedule Of(string eventName) => Events.FirstOrDefault(one => one.EventName == eventName) ?? new(eventName);

    public IEnumerable<string> Faults() =>
    [
        .. Events.SelectMany(one => one.Faults()),
        .. Events.CountBy(one => one.EventName).Where(rows => rows.Value > 1).Select(rows => $"{rows.Key} has two rows. Take one out."),
    ];
}
