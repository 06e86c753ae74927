using System.Numerics;
using Dornapel.Game.Events.Framework;
using Dornapel.Game.UI;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.Events.EventsPage;

/// <summary>The current week, with the dish of each day and a bar for each event that doesn't always run.</summary>
internal sealed class CalendarWeek : Column
{
    private const float Day = CalendarPieces.Day;
    private const float Pitch = 120;
    private const int NameDays = 2;

    public CalendarWeek(Ui ui, DateTime today, IReadOnlyList<EventSchedule> schedules) : base(0)
    {
        Ground = ui.Art["ui/PanelInset"];
        FillsWidth = true;
        FillsHeight = true;
        Padding = new(0, Gap.Small);
        var week = EventPeriod.WeekOf(today);
        var days = Enumerable.Range(0, 7).Select(day => week.Start.AddDays(day)).ToList();
        foreach (var (number, day) in days.Index().Where(one => one.Index % 2 == 0 || one.Item == today))
        {
            var size = new Vector2(Day, 1126);
            var stripe = Add(day == today ? ui.Today(size) : new Row(0) { Size = size, Corner = 26, Fill = CalendarPieces.Plain });
            stripe.Floats = true;
            stripe.Anchor = new(0.5f);
            stripe.X = (number - 3) * Day;
        }

        var menu = schedules.FirstOrDefault(one => one.EventName == EventKeys.WeeklyMenu);
        Put(new Row(0, days.Select(day => new Column(
            Gap.Tiny, ui.DayName(day, day == today), menu?.PeriodAt(day) is null ? null : ui.Picture($"quests/Dish{day.DayOfWeek}", 116))
        {
            Width = Day,
            Padding = new(0, Gap.Small),
        })));

        // An event that runs on every day of a month is left out, because its bar would say nothing.
        var month = Enumerable.Range(0, 31).Select(day => week.Start.AddDays(day)).ToList();
        var changing = schedules.Where(one => one.TimerType == TimerType.Weekly || month.Exists(day => one.PeriodAt(day) is null));
        var runs = changing.SelectMany(one => one.DaysIn(week).Select(run => new Run(one, run.First, run.Count)))
            .OrderBy(run => run.First).ThenByDescending(run => run.Count);
        var narrow = new List<Label>();
        Put(new ScrollView(new Column(
            0, runs.InLines(run => [run.WithName]).Select((line, number) => Line(ui, line, 0.2 + 0.07 * number, narrow))))
        {
            FillsWidth = true,
            FillsHeight = true,
        });
        ui.ShareFontSize(this, narrow, TypeSize.Tiny);
    }

    private static Node Line(Ui ui, List<Run> runs, double wait, List<Label> narrow)
    {
        var line = new Node { Size = new(7 * Day, Pitch) };
        foreach (var run in runs)
        {
            var bar = line.Add(ui.EventBar(run.Schedule, run.Count * Day - Gap.Tiny, wait, narrow: narrow));
            bar.Place = new((run.First + run.Count / 2f) * Day, Pitch / 2);
            if (run.Count > 1) continue;
            var name = line.Add(ui.Text(ui.Translate(run.Schedule.Title), TypeSize.Tiny));
            var isBefore = run.WithName.First < run.First;
            var room = NameDays * Day - Gap.Medium;
            name.Room = new(room, 0);
            name.Align = isBefore ? Align.Right : Align.Left;
            name.Width = room;
            name.Place = new((run.First + (isBefore ? -NameDays / 2f : 1 + NameDays / 2f)) * Day, Pitch / 2);
            narrow.Add(name);
        }

        return line;
    }

    private sealed record Run(EventSchedule Schedule, int First, int Count)
    {
        /// <summary>The days that the bar takes together with its name, which is beside the bar of a single day.</summary>
        public (int First, int Count) WithName => Count > 1 ? (First, Count)
            : (First + NameDays < 7 ? First : First - NameDays, 1 + NameDays);
    }
}
