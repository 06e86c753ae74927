using System.Reflection;
using Dornapel.Game.Events.Framework;
using Dornapel.Game.Foundation;
using Dornapel.Platform.Logging;
using Dornapel.Platform.Storage;

namespace Dornapel.Game.DevTools.Checks;

/// <summary>Checks that the calendar has a row for each event, and that no contest with prizes by place is endless.</summary>
public sealed class EventsCheck : IAssetCheck
{
    private static readonly string[] PaidByPlace =
        [EventKeys.ChefLeague, EventKeys.SpringMasters, EventKeys.BombDash, EventKeys.TeamLeague, EventKeys.TeamTreasure];

    public IEnumerable<string> FindFaults(AssetFiles assets)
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
        return faults.Select(fault => $"data/{EventCalendarData.File}: {fault}");
    }
}
