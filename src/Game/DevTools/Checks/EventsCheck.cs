using System.Reflection;
using System.Text.Json;
using Dornapel.Game.Events.Framework;
using Dornapel.Game.Foundation;
using Dornapel.Platform.Logging;
using Dornapel.Platform.Storage;

namespace Dornapel.Game.DevTools.Checks;

/// <summary>
/// Checks that the calendar has a row for each event, that each row has the days that its timer reads, and that no contest with prizes by
/// place is endless.
/// </summary>
public sealed class EventsCheck : IAssetCheck
{
    private static readonly string[] PaidByPlace =
        [EventKeys.ChefLeague, EventKeys.SpringMasters, EventKeys.BombDash, EventKeys.TeamLeague, EventKeys.TeamTreasure];

    /// <summary>The fields for an event's days, each with the timers that read it.</summary>
    private static readonly Dictionary<string, TimerType[]> TimersByField = new(StringComparer.OrdinalIgnoreCase)
    {
        [nameof(EventSchedule.StartDay)] = [TimerType.Weekly],
        [nameof(EventSchedule.EndDay)] = [TimerType.Weekly],
        [nameof(EventSchedule.StartDate)] = [TimerType.Monthly],
        [nameof(EventSchedule.EndDate)] = [TimerType.Monthly],
        [nameof(EventSchedule.IsMonthEndDate)] = [TimerType.Monthly],
        [nameof(EventSchedule.IsResetInCurrentInterval)] = [TimerType.Monthly],
        [nameof(EventSchedule.NextTimeOpenDays)] = [TimerType.Monthly],
        [nameof(EventSchedule.SpecificDays)] = [TimerType.Specific],
        [nameof(EventSchedule.DateList)] = [TimerType.SingleDay],
        [nameof(EventSchedule.DateIntervalList)] = [TimerType.MoreThanOneDay],
        [nameof(EventSchedule.ActiveMonthDateList)] = [TimerType.SingleDay, TimerType.MoreThanOneDay],
    };

    public IEnumerable<Fault> FindFaults(AssetFiles assets)
    {
        // FiguresCheck reports a file that can't be read.
        if (new Figures(name => assets.ReadIfThere($"data/{name}"), Log.Silent).Read<EventCalendarData>() is not { } calendar) return [];
        var events = typeof(EventKeys).GetFields(BindingFlags.Public | BindingFlags.Static).Select(key => (string)key.GetValue(null)!);
        var rows = calendar.Events.Select(row => row.EventName).ToList();
        var endless = calendar.Events.Where(row => row.TimerType == TimerType.None).Select(row => row.EventName);
        IEnumerable<string> faults =
        [
            .. rows.Except(events).Select(name => $"{name} is not an event. Use a name from EventKeys."),
            .. events.Except(rows).Select(name =>
                $"{name} has no row, so it would always run. To remove an event from the game, remove its line in Features.cs."),
            .. endless.Intersect(PaidByPlace).Select(name => $"{name} pays by place at its end, but never ends. Give it days."),
        ];
        return faults.Concat(FindIgnoredDays(assets)).Select(fault => (Fault)$"data/{EventCalendarData.File}: {fault}");
    }

    // A row that lacks a field has its usual value, so only the file itself shows which fields were written.
    private static IEnumerable<string> FindIgnoredDays(AssetFiles assets)
    {
        using var calendar = JsonDocument.Parse(assets.Read($"data/{EventCalendarData.File}"), JsonForms.HandwrittenTree);
        foreach (var row in FieldsOf(calendar.RootElement)[nameof(EventCalendarData.Events)].EnumerateArray().Select(FieldsOf))
        {
            var hasTimer = row.TryGetValue(nameof(EventSchedule.TimerType), out var type);
            var timer = hasTimer ? Enum.Parse<TimerType>(type.GetString()!, ignoreCase: true) : TimerType.None;
            var days = row.Keys.Where(TimersByField.ContainsKey).ToList();
            // If the timer has its own days, or was told to need none, the others may be kept for later.
            var isClear = hasTimer && (timer == TimerType.None || days.Exists(field => TimersByField[field].Contains(timer)));
            if (days.Count > 0 && !isClear)
                yield return $"{row[nameof(EventSchedule.EventName)]}: the timer {timer} ignores {string.Join(" and ", days)}. "
                    + $"Choose the timerType {string.Join(" or ", TimersByField[days[0]])}.";
        }
    }

    private static Dictionary<string, JsonElement> FieldsOf(JsonElement row) => row.EnumerateObject()
        .DistinctBy(field => field.Name, StringComparer.OrdinalIgnoreCase)
        .ToDictionary(field => field.Name, field => field.Value, StringComparer.OrdinalIgnoreCase);
}
