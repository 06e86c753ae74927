using System.Numerics;
using Dornapel.Game.Events.Framework;
using Dornapel.Game.UI;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.Events.EventsPage;

/// <summary>The current week, with the dish of each day and a bar for each event that doesn't always run.</summary>
internal sealed class CalendarWeek : Column
{
    private const float DayWidth = CalendarPieces.DayWidth;
    private const float LineHeight = 120;

    /// <summary>The width, in days, of the name beside the bar of a single day.</summary>
    private const int DaysPerName = 2;

    public CalendarWeek(Ui ui, DateTime today, IReadOnlyList<EventSchedule> schedules) : base(Gap.None)
    {
        Ground = ui.Art["ui/PanelInset"];
        FillsWidth = true;
        FillsHeight = true;
        Padding = new(0, Gap.Small);
        var week = EventPeriod.WeekOf(today);
        var days = Enumerable.Range(0, 7).Select(day => week.Start.AddDays(day)).ToList();

        // Today has a golden stripe. Of the other days, every second one has a plain stripe.
        foreach (var (number, day) in days.Index().Where(one => one.Index % 2 == 0 || one.Item == today))
        {
            var size = new Vector2(DayWidth, 1126);
            var stripe = Add(day == today
                ? ui.Today(size) : new Row(Gap.None) { Size = size, Corner = 26, Fill = CalendarPieces.DayColour });
            stripe.Floats = true;
            stripe.Anchor = new(0.5f);
            stripe.X = (number - 3) * DayWidth;
        }

        var menu = schedules.FirstOrDefault(one => one.EventName == EventKeys.WeeklyMenu);
        Put(new Row(Gap.None, days.Select(day => new Column(
            Gap.Tiny, ui.DayName(day, day == today), menu?.PeriodAt(day) is null ? null : ui.Picture($"quests/Dish{day.DayOfWeek}", 116))
        {
            Width = DayWidth,
            Padding = new(0, Gap.Small),
        })));

        // An event that runs on every day of a month is left out, because its bar would say nothing.
        var month = Enumerable.Range(0, 31).Select(day => week.Start.AddDays(day)).ToList();
        var changing = schedules.Where(one => one.TimerType == TimerType.Weekly || month.Exists(day => one.PeriodAt(day) is null));
        var ranges = changing.SelectMany(one => one.DaysIn(week).Select(days => new DayRange(one, days.First, days.Count)))
            .OrderBy(range => range.First).ThenByDescending(range => range.Count);
        var narrow = new List<Label>();
        var bars = ranges.InLines(range => [range.WithName]).Select((line, number) => Line(ui, line, 0.2 + 0.07 * number, narrow));
        Put(new ScrollView(new Column(Gap.None, bars)) { FillsWidth = true, FillsHeight = true });
        ui.ShareFontSize(this, narrow, TypeSize.Tiny);
    }

    private static Node Line(Ui ui, List<DayRange> ranges, double wait, List<Label> narrow)
    {
        var line = new Node { Size = new(7 * DayWidth, LineHeight) };
        foreach (var range in ranges)
        {
            var bar = line.Add(ui.EventBar(range.Schedule, range.Count * DayWidth - Gap.Tiny, wait, narrow: narrow));
            bar.Place = new((range.First + range.Count / 2f) * DayWidth, LineHeight / 2);
            if (range.Count > 1) continue;

            var name = line.Add(ui.Text(ui.Translate(range.Schedule.Title), TypeSize.Tiny));
            var isBefore = range.WithName.First < range.First;
            var middle = isBefore ? range.First - DaysPerName / 2f : range.First + 1 + DaysPerName / 2f;
            var room = DaysPerName * DayWidth - Gap.Medium;
            name.Room = new(room, 0);
            name.Align = isBefore ? Align.Right : Align.Left;
            name.Width = room;
            name.Place = new(middle * DayWidth, LineHeight / 2);
            narrow.Add(name);
        }

        return line;
    }

    /// <summary>Successive days of this week on which an event takes place. Monday is 0.</summary>
    private sealed record DayRange(EventSchedule Schedule, int First, int Count)
    {
        /// <summary>The days that the bar takes together with its name, which is beside the bar of a single day.</summary>
        public (int First, int Count) WithName
        {
            get
            {
                if (Count > 1) return (First, Count);
                var hasRoomAfter = First + DaysPerName < 7;
                return (hasRoomAfter ? First : First - DaysPerName, 1 + DaysPerName);
            }
        }
    }
}
