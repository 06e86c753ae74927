/*
 * Checks the event calendar without running a game. Small rows written as text cover the rules for
 * weekly, monthly and listed days, and the calendar that ships with the game is then tested over
 * 400 days. A period includes its start and excludes its end, so the end "01-03" means that the
 * last moment is on the 2nd.
 */
using Dornapel.Game.Events.Framework;
using Dornapel.Game.Foundation;
using Dornapel.Tests.Board;

namespace Dornapel.Tests.Events.Framework;

public class EventScheduleTests
{
    // The default days of weekly and monthly events.
    private const string MondayToThursday = "timerType:'Weekly'";
    private const string FirstTo25th = "timerType:'Monthly'";

    private const string MondayToSunday = "timerType:'Weekly', endDay:'Sunday'";
    /// <summary>
    /// Crosses the turn of the week: on Tuesday 4 January, the period that began on Friday 31
    /// December is still open.
    /// </summary>
    private const string OverTheWeekEnd = "timerType:'Weekly', startDay:'Friday', endDay:'Tuesday'";
    private const string WholeMonth = "timerType:'Monthly', isMonthEndDate:true";
    /// <summary>
    /// Rounds begin on the 1st, 8th, 15th, 22nd and 29th. The last one is cut off at the month's
    /// end, so in January it lasts three days.
    /// </summary>
    private const string RoundsOfSevenDays = "timerType:'Monthly', endDate:7, isResetInCurrentInterval:true";
    private const string ThirdToNinth = "timerType:'Monthly', startDate:3, endDate:9, isResetInCurrentInterval:true";
    private const string FifthToNinth = "timerType:'Monthly', startDate:5, endDate:9, isResetInCurrentInterval:true";
    /// <summary>
    /// A range that reaches past the end of a short month is cut: in February 2028, 28 to 31 covers
    /// only the 28th and 29th.
    /// </summary>
    private const string Ranges = "timerType:'MoreThanOneDay', dateIntervalList:[[11,14],[28,31]]";

    /// <summary>
    /// Reads the shipped calendar, so a change to that data can fail the tests below without any
    /// change in code.
    /// </summary>
    private static readonly EventCalendarData Shipped =
        Figures.FromJson<EventCalendarData>(File.ReadAllText(Path.Combine(TestBoard.Assets, "data", EventCalendarData.File)), out _)!;

    // From December 2027 over a year's end, a leap day and another year's end.
    private static readonly DateTime[] Days = [.. Enumerable.Range(0, 400).Select(day => new DateTime(2027, 12, 1).AddDays(day))];

    [Theory]
    [InlineData(MondayToSunday, "2028-01-02 23:59:59", "12-27 01-03", "01-03")]
    [InlineData(MondayToSunday, "2028-01-03", "01-03 01-10", "01-10")]
    [InlineData(MondayToThursday, "2028-01-06 23:59:59", "01-03 01-07", "01-10")]
    [InlineData(MondayToThursday, "2028-01-07", "", "01-10")]
    [InlineData(OverTheWeekEnd, "2028-01-04", "12-31 01-05", "01-07")]
    [InlineData(OverTheWeekEnd, "2028-01-05", "", "01-07")]
    [InlineData(FirstTo25th, "2027-12-26", "", "01-01")]
    [InlineData(WholeMonth, "2028-02-29", "02-01 03-01", "03-01")]
    [InlineData(RoundsOfSevenDays, "2028-01-14", "01-08 01-15", "01-15")]
    [InlineData(RoundsOfSevenDays, "2028-01-31", "01-29 02-01", "02-01")]
    // No further round begins on the last day of a month.
    [InlineData(RoundsOfSevenDays, "2028-02-29", "", "03-01")]
    // The round from 8 to 14 has begun during the first one, and continues after it.
    [InlineData(ThirdToNinth, "2028-01-09", "01-03 01-10", "01-10")]
    [InlineData(ThirdToNinth, "2028-01-10", "01-10 01-15", "01-15")]
    [InlineData(ThirdToNinth, "2028-02-28", "02-22 02-29", "03-03")]
    // Only one day of the round from 8 to 14 is left.
    [InlineData("timerType:'Monthly', startDate:7, endDate:13, isResetInCurrentInterval:true", "2028-01-14", "", "01-15")]
    [InlineData(FifthToNinth + ", nextTimeOpenDays:2", "2028-01-10", "", "01-13")]
    // The rounds after the first begin two days later than above: on the 10th, the 17th and so on.
    [InlineData(RoundsOfSevenDays + ", nextTimeOpenDays:2", "2028-01-09", "", "01-10")]
    [InlineData("timerType:'Specific', specificDays:['Sunday','Monday']", "2028-01-02", "01-02 01-03", "01-03")]
    [InlineData("timerType:'SingleDay', dateList:[31]", "2028-01-31", "01-31 02-01", "03-31")]
    // "activeMonths:29" stands for the months with 29 days.
    [InlineData("timerType:'SingleDay', activeMonthDateList:[{activeMonths:29, dateList:[5]}]", "2028-01-05", "", "02-05")]
    [InlineData(Ranges, "2028-02-29", "02-28 03-01", "03-11")]
    public void A_schedule_returns_the_current_period_and_the_next(string row, string moment, string period, string next)
    {
        var rowWithQuotedKeys = System.Text.RegularExpressions.Regex.Replace(row, @"(\w+):", "'$1':");
        var json = $"{{'eventName':'E', {rowWithQuotedKeys}}}".Replace('\'', '"');
        var schedule = Figures.FromJson<EventSchedule>(json, out _)!;
        var time = DateTime.Parse(moment);
        // A row with a mistake would make the expected dates meaningless, so it has to be free of
        // faults first.
        Assert.Empty(schedule.Faults());
        Assert.Equal(period, schedule.PeriodAt(time) is { } now ? $"{now.Start:MM-dd} {now.End:MM-dd}" : "");
        Assert.Equal(next, $"{schedule.NextAfter(time)?.Start:MM-dd}");
    }

    /// <summary>
    /// Asks for the period again at its first and its last moment, one tick before the end, and
    /// expects the same one. At the end itself there must be another period or none.
    /// </summary>
    [Fact]
    public void Every_moment_of_a_period_returns_that_period()
    {
        foreach (var schedule in Shipped.Events.Where(one => one.TimerType != TimerType.None))
        {
            foreach (var day in Days)
            {
                if (schedule.PeriodAt(day) is not { } period) continue;
                Assert.True(period.Contains(day));
                // Progress stored at the start of the period is still valid on this day.
                Assert.True(schedule.IntervalAt(day)!.Value.Contains(period.Start));
                Assert.Equal([period, period], [schedule.PeriodAt(period.Start), schedule.PeriodAt(period.End.AddTicks(-1))]);
                Assert.NotEqual(period, schedule.PeriodAt(period.End));
            }
        }
    }

    [Fact]
    public void Every_day_has_three_to_five_temporary_events()
    {
        // An event is temporary if it is closed on at least one of the days. Those open on all 400
        // aren't counted, and a row without a timer is treated like the others.
        var temporary = Shipped.Events.Where(one => Days.Any(day => one.PeriodAt(day) is null)).ToList();
        Assert.All(Days, day => Assert.InRange(temporary.Count(one => one.PeriodAt(day) is not null), 3, 5));
    }

    [Fact]
    public void An_invalid_row_is_reported()
    {
        // Each row has a single mistake: no weekdays given, a range with only one number, an
        // unknown colour, and a 32nd day. Single also fails if one mistake is reported twice.
        EventSchedule[] rows =
        [
            new("A") { TimerType = TimerType.Specific }, new("B") { DateIntervalList = [[9]] }, new("C") { Colour = "Plaid" },
            new("D") { DateList = [32] },
        ];
        Assert.All(rows, row => Assert.Single(row.Faults()));
    }
}
