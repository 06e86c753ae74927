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

    /// <summary>The width of an event's name that stands beside its bar, because the bar covers only one day.</summary>
    private const int NameWidthInDays = 2;

    public CalendarWeek(Ui ui, DateTime today, IReadOnlyList<EventSchedule> schedules) : base(Gap.None)
    {
        Ground = ui.Art["ui/PanelInset"];
        FillsWidth = true;
        FillsHeight = true;
        Padding = new(0, Gap.Small);
        var week = EventPeriod.WeekOf(today);
        var days = Enumerable.Range(0, 7).Select(day => week.Start.AddDays(day)).ToList();

        // Every second day has a plain stripe. Today has a golden one.
        foreach (var (number, day) in days.Index().Where(one => one.Index % 2 == 0 || one.Item == today))
        {
            var size = new Vector2(DayWidth, 1126);
            var stripe = Add(day == today
                ? ui.Today(size) : new Row(Gap.None) { Size = size, Corner = 26, Fill = CalendarPieces.DayColour });
            stripe.Floats = true;
            stripe.Anchor = new(0.5f);
            var daysFromMiddle = number - 3;
            stripe.X = daysFromMiddle * DayWidth;
        }

        var menu = schedules.FirstOrDefault(one => one.EventName == EventKeys.WeeklyMenu);
        Put(new Row(Gap.None, days.Select(day => new Column(
            Gap.Tiny, ui.DayName(day, day == today), menu?.PeriodAt(day) is null ? null : ui.Picture($"quests/Dish{day.DayOfWeek}", 116))
        {
            Width = DayWidth,
            Padding = new(0, Gap.Small),
        })));

        // An event that runs every day for a month is left out, because its bar would say nothing. Weekly events always have a bar.
        var month = Enumerable.Range(0, 31).Select(day => week.Start.AddDays(day)).ToList();
        var shownSchedules = schedules.Where(one => one.TimerType == TimerType.Weekly || month.Exists(day => one.PeriodAt(day) is null));
        var ranges = shownSchedules.SelectMany(one => one.DaysIn(week).Select(days => new DayRange(one, days.First, days.Count)))
            .OrderBy(range => range.First).ThenByDescending(range => range.Count);
        var narrowNames = new List<Label>();
        // Each line of bars appears a moment after the line above it.
        var bars = ranges.InLines(range => [range.DaysWithName])
            .Select((line, number) => Line(ui, line, wait: 0.2 + 0.07 * number, narrowNames));
        Put(new ScrollView(new Column(Gap.None, bars)) { FillsWidth = true, FillsHeight = true });
        ui.ShareFontSize(this, narrowNames, TypeSize.Tiny);
    }

    private static Node Line(Ui ui, List<DayRange> ranges, double wait, List<Label> narrowNames)
    {
        var line = new Node { Size = new(7 * DayWidth, LineHeight) };
        foreach (var range in ranges)
        {
            var bar = line.Add(ui.EventBar(range.Schedule, range.Count * DayWidth - Gap.Tiny, wait, narrowNames: narrowNames));
            bar.Place = new((range.First + range.Count / 2f) * DayWidth, LineHeight / 2);
            if (range.Count > 1) continue;

            var name = line.Add(ui.Text(ui.Translate(range.Schedule.Title), TypeSize.Tiny));
            var isNameBefore = range.DaysWithName.First < range.First;
            var middle = isNameBefore ? range.First - NameWidthInDays / 2f : range.First + 1 + NameWidthInDays / 2f;
            var room = NameWidthInDays * DayWidth - Gap.Medium;
            name.Room = new(room, 0);
            name.Align = isNameBefore ? Align.Right : Align.Left;
            name.Width = room;
            name.Place = new(middle * DayWidth, LineHeight / 2);
            narrowNames.Add(name);
        }

        return line;
    }

    /// <summary>Successive days of this week on which an event takes place. Monday is 0.</summary>
    private sealed record DayRange(EventSchedule Schedule, int First, int Count)
    {
        /// <summary>The days that the bar takes up, including a name beside it.</summary>
        public (int First, int Count) DaysWithName
        {
            get
            {
                if (Count > 1) return (First, Count);
                var hasRoomAfter = First + NameWidthInDays < 7;
                return (hasRoomAfter ? First : First - NameWidthInDays, 1 + NameWidthInDays);
            }
        }
    }
}
