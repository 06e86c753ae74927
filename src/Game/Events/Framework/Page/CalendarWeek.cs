/*
 * Builds one week's view in a single pass, from the date it is given. Floating day stripes are
 * added first, then a row of seven day columns, then a scrolling list with one line for each
 * changing event that runs this week. The constructor filters and sorts the schedules, and `Line`
 * turns each one's runs into bars on the same `Day` grid as the stripes.
 */
using System.Numerics;
using Dornapel.Game.UI;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.Events.Framework;

/// <summary>This week: the dish of each day, and a bar for each event that comes and goes.</summary>
internal sealed class CalendarWeek : Column
{
    private const float Day = CalendarPieces.Day;
    private const float Pitch = 120;

    public CalendarWeek(Ui ui, DateTime today, IReadOnlyList<EventSchedule> schedules) : base(0)
    {
        (Ground, FillsWidth, FillsHeight, Padding) = (ui.Art["ui/PanelInset"], true, true, new(0, Gap.Small));
        var week = EventPeriod.WeekOf(today);
        var days = Enumerable.Range(0, 7).Select(day => week.Start.AddDays(day)).ToList();
        // Stripes go to indexes 0, 2, 4 and 6, plus today. Offsets count from the centre, so index
        // 3 sits at 0 and index 0 at -3 * Day.
        foreach (var (number, day) in days.Index().Where(one => one.Index % 2 == 0 || one.Item == today))
        {
            var size = new Vector2(Day, 1126);
            var stripe = Add(day == today ? ui.Today(size) : new Row(0) { Size = size, Corner = 26, Fill = CalendarPieces.Plain });
            (stripe.Floats, stripe.Anchor, stripe.X) = (true, new(0.5f), (number - 3) * Day);
        }

        // Without a menu schedule, or on days outside its period, a column shows only the day's
        // name.
        var menu = schedules.FirstOrDefault(one => one.EventName == EventKeys.WeeklyMenu);
        Put(new Row(0, days.Select(day => new Column(
            Gap.Tiny, ui.DayName(day, day == today), menu?.PeriodAt(day) is null ? null : ui.Picture($"quests/Dish{day.DayOfWeek}", 116))
        {
            Width = Day,
            Padding = new(0, Gap.Small),
        })));

        // What is there every day, or all month, would only be a bar from edge to edge.
        var changing = schedules.Where(one => one.TimerType == TimerType.Weekly || days.Exists(day => one.PeriodAt(day) is null));
        // Earlier starts come first; of two that start together, the longer first run leads.
        var rows = changing.Select(one => (Schedule: one, Runs: one.DaysIn(week).ToList())).Where(one => one.Runs.Count > 0)
            .OrderBy(one => one.Runs[0].First).ThenByDescending(one => one.Runs[0].Count);
        var narrow = new List<Label>();
        Put(new ScrollView(new Column(0, rows.Select((one, number) => Line(ui, one.Schedule, one.Runs, 0.2 + 0.07 * number, narrow))))
        {
            FillsWidth = true,
            FillsHeight = true,
        });
        // Must follow the building of the lines, which fills `narrow`.
        ui.KeepInStep(this, narrow, TypeSize.Tiny);
    }

    private static Node Line(Ui ui, EventSchedule schedule, List<(int First, int Count)> runs, double wait, List<Label> narrow)
    {
        var line = new Node { Size = new(7 * Day, Pitch) };
        // Places each bar at its run's midpoint: First 2 and Count 3 give 3.5 * Day.
        foreach (var (first, count) in runs)
            line.Add(ui.EventBar(schedule, count * Day - Gap.Tiny, wait, narrow: narrow)).Place =
                new((first + count / 2f) * Day, Pitch / 2);
        return line;
    }
}
