using System.Numerics;
using Dornapel.Game.Events.Framework;
using Dornapel.Game.UI;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

namespace Dornapel.Game.Events.EventsPage;

/// <summary>The parts that the weekly and the monthly calendar share.</summary>
internal static class CalendarPieces
{
    public const float DayWidth = 124;

    /// <summary>The height of an event's bar.</summary>
    public const float BarHeight = 100;

    public static readonly Colour DayColour = Colour.Of("#fff7e8");

    extension(Ui ui)
    {
        public Label DayName(DateTime day, bool isToday = false) => isToday
            ? ui.Heading(ui.Texts[$"Calendar/{day.DayOfWeek}"], TypeSize.Small)
            : ui.Caption(ui.Texts[$"Calendar/{day.DayOfWeek}"], TypeSize.Small);

        /// <summary>The softly glowing golden background of today.</summary>
        public Node Today(Vector2 size)
        {
            var mark = new Row(Gap.None)
            {
                Size = size,
                Corner = 26,
                Fill = Colour.Of("#ffdf70"),
                Border = Colour.Of("#f0a820"),
                Clock = ui.Stage.Clocks.Real,
            };
            mark.Begin().FadeTo(0.7f, 1.1).Then().FadeTo(1, 1.1).Loop();
            return mark;
        }

        /// <summary>
        /// An event's bar, which grows after a delay, with a round picture at its left end. The picture of a locked event bears a lock and
        /// the level that opens it.
        /// </summary>
        /// <param name="narrowNames">A list to which the label of a narrow bar is added, so that all of them can share a font size.</param>
        public Node EventBar(EventSchedule schedule, float width, double wait, Words? days = null, List<Label>? narrowNames = null)
        {
            var holder = new Node { Size = new(width, BarHeight), Clock = ui.Stage.Clocks.Real };
            // A bar of one day has no room for a name. On a bar of two days, the name wraps.
            var isNarrow = width < 3 * DayWidth - Gap.Medium;
            var name = ui.Heading(ui.Translate(schedule.Title), isNarrow ? TypeSize.Tiny : TypeSize.Small, schedule.Theme);
            name.Align = Align.Left;
            name.Wraps = isNarrow;
            name.FillsWidth = !isNarrow;
            name.IsVisible = width > DayWidth;
            if (isNarrow)
            {
                name.Room = new(width - BarHeight - 2 * Gap.Tiny, BarHeight - 2 * Gap.Tiny);
                if (name.IsVisible) narrowNames?.Add(name);
            }

            var bar = holder.Add(new Row(Gap.Tiny, name, days is null ? null : ui.Heading(days, TypeSize.Small, schedule.Theme))
            {
                Ground = ui.Art[schedule.Theme.Card],
                Size = new(width, BarHeight),
                Padding = new(BarHeight + Gap.Tiny, 0, isNarrow ? Gap.Tiny : Gap.Medium, Gap.Tiny),
                Pivot = Node.TopLeft,
                Stretch = new(0, 1),
            });

            var icon = holder.Add(ui.Picture(schedule.Picture, BarHeight + 6));
            icon.Place = new(BarHeight / 2, BarHeight / 2 - 2);
            icon.Scale = 0;
            if (ui.Game.MyDB.CurrentLevel < schedule.UnlockedAt)
            {
                var darkCover = new Sprite(icon.Picture) { Size = icon.Size, Anchor = new(0.5f), Tint = Colour.Of("#2a0a3090") };
                icon.Add(darkCover);
                icon.Add(ui.Picture("ui/Lock", 56)).Anchor = new(0.5f, 0.4f);
                icon.Add(ui.Heading(ui.Texts["Level/Name", schedule.UnlockedAt], 26)).Anchor = new(0.5f, 0.8f);
            }

            icon.Begin().Wait(wait).Then().Grow(1, 0.25, AutoEase.BackOut);
            bar.Begin().Wait(wait).Then().ScaleTo(1, 1, 0.3, AutoEase.QuadOut);
            return holder;
        }
    }

    /// <summary>Puts each item into the first line that is free on all of its days.</summary>
    /// <param name="days">Returns the days of an item, in the form of <see cref="DaysIn"/>.</param>
    public static List<List<T>> InLines<T>(this IEnumerable<T> items, Func<T, IEnumerable<(int First, int Count)>> days)
    {
        var lines = new List<(List<T> Items, HashSet<int> Days)>();
        foreach (var item in items)
        {
            var itemDays = days(item).SelectMany(range => Enumerable.Range(range.First, range.Count)).ToList();
            var index = lines.FindIndex(line => !line.Days.Overlaps(itemDays));
            if (index < 0)
            {
                index = lines.Count;
                lines.Add(([], []));
            }

            lines[index].Items.Add(item);
            lines[index].Days.UnionWith(itemDays);
        }

        return [.. lines.Select(line => line.Items)];
    }

    /// <summary>The days of a span on which the event takes place, as ranges. The first day of the span is 0.</summary>
    public static IEnumerable<(int First, int Count)> DaysIn(this EventSchedule schedule, EventPeriod span) =>
        from period in schedule.PeriodsIn(span)
        let first = Math.Max(0, (period.Start - span.Start).Days)
        select (first, Math.Min(span.Days, (period.End - span.Start).Days) - first);
}
