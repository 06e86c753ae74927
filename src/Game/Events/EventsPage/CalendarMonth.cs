/*
 * Builds the whole panel once, in the constructor. The schedules that fall in the month decide the
 * height of everything: they are sorted into stripe lines, and the number of lines and legend bars
 * sets one height for all weeks. Each week is then drawn from the same lines, so an event keeps
 * its row from week to week. Days are passed around as zero-based ranges relative to the period
 * that was asked for, which the legend turns into dates and the weeks into columns.
 */
using System.Numerics;
using Dornapel.Game.Events.Framework;
using Dornapel.Game.UI;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

namespace Dornapel.Game.Events.EventsPage;

/// <summary>The current month, with a stripe through the days of each monthly event and a legend below.</summary>
internal sealed class CalendarMonth : Column
{
    private const float DayWidth = CalendarPieces.DayWidth;
    private const float StripeHeight = 14;
    private const float LegendBarHeight = 72;
    private const float MaxWeekHeight = 150;

    /// <summary>The height that is available for all weeks together with the legend.</summary>
    private const float MonthHeight = 990;

    /// <summary>
    /// Keyed by the name of a schedule's theme. The lookup for a stripe throws if the name is
    /// missing, so a theme used by a monthly event needs an entry.
    /// </summary>
    private static readonly Dictionary<string, string> StripeColours = new()
    {
        ["Pink"] = "#ff6fae",
        ["Blue"] = "#3aa0f4",
        ["Teal"] = "#26bfb8",
        ["Green"] = "#58c432",
        ["Orange"] = "#ff8c24",
        ["Red"] = "#f0405e",
        ["Purple"] = "#a435e8",
        ["Gold"] = "#f5ae14",
    };

    /// <summary>The height of the dates above the stripes of a week.</summary>
    private const float DateHeight = 62;

    public CalendarMonth(Ui ui, DateTime today, IReadOnlyList<EventSchedule> schedules) : base(Gap.None)
    {
        Ground = ui.Art["ui/PanelInset"];
        FillsWidth = true;
        FillsHeight = true;
        Padding = new(0, Gap.Small);
        var month = EventPeriod.MonthOf(today);
        var monthly = schedules.Where(one => one.TimerType is TimerType.Monthly or TimerType.SingleDay or TimerType.MoreThanOneDay)
            .Where(one => one.PeriodsIn(month).Any()).ToList();
        // Can lie in the previous month. All columns are counted from this day.
        var monday = EventPeriod.WeekOf(month.Start).Start;
        // Includes the weeks that belong to the month only in part.
        var weeks = (int)Math.Ceiling((month.End - monday).Days / 7.0);

        var stripeLines = monthly.InLines(one => one.DaysIn(month));
        // The legend has two bars to a line.
        var legendHeight = (monthly.Count + 1) / 2 * (LegendBarHeight + Gap.Tiny);
        // The 2 is the space between stripes and must match the one in Week. Three lines need 62 +
        // 3 * 16 = 110.
        var minWeekHeight = DateHeight + stripeLines.Count * (StripeHeight + 2);
        // The stripes' minimum wins over both limits. With a legend of 400 and six weeks, about 98
        // is left for each, but three lines still get 110, and the content scrolls.
        var weekHeight = Math.Max(minWeekHeight, Math.Min(MaxWeekHeight, (MonthHeight - legendHeight) / weeks));

        var content = new Column(
            Gap.None,
            ui.Text(ui.Texts[$"Calendar/Month{today.Month}"], TypeSize.Large),
            new Row(Gap.None, Enumerable.Range(0, 7)
                .Select(day => new Column(Gap.None, ui.DayName(monday.AddDays(day))) { Width = DayWidth })));
        for (var number = 0; number < weeks; number++)
        {
            var week = EventPeriod.OfDays(monday.AddDays(7 * number), 7);
            content.Put(Week(ui, week, month, today, stripeLines, weekHeight));
        }

        var legends = monthly.Select((one, number) => Legend(ui, one, month, wait: 0.1 + 0.07 * number));
        // Must agree with the two bars to a line assumed for the legend's height.
        content.Put(new Row(Gap.Tiny, legends) { MaxPerLine = 2 });
        Put(new ScrollView(content) { FillsWidth = true, FillsHeight = true });
    }

    private static Node Legend(Ui ui, EventSchedule schedule, EventPeriod month, double wait)
    {
        const float scale = LegendBarHeight / CalendarPieces.BarHeight;
        var size = new Vector2(3.5f * DayWidth - Gap.Tiny, LegendBarHeight);
        // The width is divided by the scale because the bar is shrunk or enlarged afterwards, and
        // should then fill the holder exactly.
        var bar = ui.EventBar(schedule, size.X / scale, wait, string.Join(", ", schedule.DaysIn(month).Select(Dates)));
        bar.Scale = scale;
        bar.Anchor = new(0.5f);
        var holder = new Node { Size = size };
        holder.Add(bar);
        return holder;
    }

    /// <summary>
    /// The range starts at zero, so (4, 1) becomes "5" and (4, 3) becomes "5 - 7".
    /// </summary>
    private static string Dates((int First, int Count) days) =>
        days.Count == 1 ? $"{days.First + 1}" : $"{days.First + 1} - {days.First + days.Count}";

    private static Node Week(
        Ui ui, EventPeriod week, EventPeriod month, DateTime today, List<List<EventSchedule>> stripeLines, float height)
    {
        var view = new Node { Size = new(7 * DayWidth, height), Clock = ui.Stage.Clocks.Real };
        // The days of the week that belong to the month.
        var span = new EventPeriod(week.Start < month.Start ? month.Start : week.Start, week.End > month.End ? month.End : week.End);
        // The empty columns before the first of the month. If it is a Wednesday, this is 2 in the
        // first week, and 0 in the later ones.
        var skipped = (span.Start - week.Start).Days;

        var size = new Vector2(DayWidth - 6, height - 6);
        for (var number = 0; number < span.Days; number++)
        {
            var day = span.Start.AddDays(number);
            var x = (skipped + number + 0.5f) * DayWidth;
            // Compares complete DateTime values, so today must have the same time of day as the
            // start of the month. Otherwise no day is highlighted.
            var background = day == today
                ? ui.Today(size) : new Row(Gap.None) { Size = size, Corner = 22, Fill = CalendarPieces.DayColour };
            view.Add(background).Place = new(x, height / 2);
            var date = view.Add(ui.Text($"{day.Day}", TypeSize.Small));
            date.Place = new(x, 32);
            date.Opacity = day < today ? 0.5f : 1;
        }

        foreach (var (row, schedules) in stripeLines.Index())
        {
            // Counts up from the lower edge. With three lines, the first stripe starts 58 above it
            // and the last 26.
            var y = height - 10 - (stripeLines.Count - row) * (StripeHeight + 2);
            foreach (var schedule in schedules)
            {
                // The range is relative to the span, not to Monday, so the skipped columns are
                // added below. An event that runs past Sunday gets a separate stripe in the next
                // week.
                foreach (var (first, count) in schedule.DaysIn(span))
                {
                    // Leaves 10 free at both ends. It starts with no width and grows to the right,
                    // because its pivot is on the left.
                    var stripe = view.Add(new Row(Gap.None)
                    {
                        Size = new(count * DayWidth - 20, StripeHeight),
                        Corner = StripeHeight / 2,
                        Fill = Colour.Of(StripeColours[schedule.Theme.Name]),
                        Pivot = TopLeft,
                        Place = new((skipped + first) * DayWidth + 10, y),
                        Stretch = new(0, 1),
                    });
                    stripe.Begin().ScaleTo(1, 1, 0.4, AutoEase.QuadOut);
                }
            }
        }

        return view;
    }
}
