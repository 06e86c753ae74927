using System.Reflection;
using Dornapel.Game.Events.Framework;
using Dornapel.Game.Foundation;
using Dornapel.Platform.Logging;
using Dornapel.Platform.Storage;

namespace Dornapel.Game.DevTools.Checks;

/// <summary>
/// Every event has its row in the calendar, every row its event, and a contest that pays by place an end at which it can.
/// </summary>
public sealed class EventsCheck : IAssetCheck
{
    private static readonly string[] PaidByPlace =
        [EventKeys.ChefLeague, EventKeys.SpringMasters, EventKeys.BombDash, EventKeys.TeamLeague, EventKeys.TeamTreasure];

    public IEnumerable<string> FindFaults(AssetFiles assets)
    {
        // One that can't be read is named by the check of all figures.
        if (new Figures(name => assets.ReadIfThere($"data/{name}"), Log.Silent).Read<EventCalendarData>() is not { } calendar) return [];
        var events = typeof(EventKeys).GetFields(BindingFlags.Public | BindingFlags.Static).Select(key => (string)key.GetValue(null)!);
        var rows = calendar.Events.Select(row => row.EventName).ToList();
        var endless = calendar.Events.Where(row => row.TimerType == TimerType.None).Select(row => row.EventName);
        IEnumerable<string> faults =
        [
            .. rows.Except(events).Select(name => $"{name} is no event. Write one of EventKeys."),
            .. events.Except(rows).Select(name =>
                $"{name} has no row, and would run always. To take an event out of the game, take its line out of Features.cs."),
            .. endless.Intersect(PaidByPlace).Select(name => $"{name} pays by place, and without an end it never would. Give it days."),
        ];
        return faults.Select(fault => $"data/{EventCalendarData.File}: {fault}");
    }
}
