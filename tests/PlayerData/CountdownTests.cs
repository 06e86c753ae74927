/*
 * Checks countdowns, named timers, the start of new days and the texts made from a remaining time.
 * Callbacks write what they hear into one list, and most tests compare that list after moving the
 * time. xUnit creates the class anew for each case, so each starts with its own game and an empty
 * list. Time passes in two ways: Clocks.Advance runs the game's clocks, while PassTime first jumps
 * the calendar, as if the device had slept, and then advances the clocks by a second.
 */
using Dornapel.Game;
using Dornapel.Game.Foundation;
using Dornapel.Platform.Time;

namespace Dornapel.Tests.PlayerData;

public sealed class CountdownTests : IDisposable
{
    private readonly GameRoot game = new();
    private readonly Life life = new();
    private readonly List<string> heard = [];

    public void Dispose() => game.Dispose();

    [Theory]
    [InlineData(3, "2 1 0 over")]
    [InlineData(-5, "")]
    public void A_countdown_ticks_every_second_and_one_with_a_negative_time_never_starts(int seconds, string expected)
    {
        // Of three seconds, the first tick comes after one second with 2 left, and the tick at 0
        // comes before the end. A negative time calls neither callback, not even the one for the
        // end.
        game.Timers.CountDown(TimeSpan.FromSeconds(seconds), life, Over, left => heard.Add($"{left.TotalSeconds}"));

        // Ten seconds are more than the countdown needs, so a tick or a second end after "over"
        // would show in the text.
        game.Clocks.Advance(10);

        Assert.Equal(expected, string.Join(" ", heard));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_countdown_follows_a_timer_that_is_extended_or_set_again_even_if_the_device_has_slept(bool asTicks)
    {
        game.Timers.SetTimer("offer", TimeSpan.FromMinutes(30), asTicks);
        var timer = game.Timers.RunTimer("offer", life, Over);
        // The countdown is already running here, so it has to take up the new end from the stored
        // entry. The other timer shows that only a change under its own name counts.
        game.MyDB.AddInTimer("offer", minutes: 30);
        game.MyDB.AddInTimer("unrelated", minutes: 5);
        PassTime(TimeSpan.FromMinutes(45));
        Assert.Empty(heard);
        // Of 30 + 30 minutes, 45 minutes and a second have passed.
        Assert.Equal(14, timer.remainingTimeSpan.Minutes);

        // The jump goes far past the end, and yet the end is reported once, and the stored entry
        // is deleted.
        PassTime(TimeSpan.FromHours(5));
        Assert.Single(heard);
        Assert.True(game.MyDB.IsTimerNull("offer"));

        // RunTimer is not called again. The countdown from above has to notice the new entry,
        // which makes the second "over".
        game.Timers.SetTimer("offer", TimeSpan.FromMinutes(1));
        PassTime(TimeSpan.FromMinutes(2));
        Assert.Equal(2, heard.Count);
    }

    [Fact]
    public void A_timer_that_is_set_again_at_its_end_runs_on()
    {
        // This timer isn't set yet, so it is over at once.
        game.Timers.RunTimer("gift", life, () =>
        {
            Over();
            // By now the timer has ended. If its entry were deleted after this callback instead of
            // before, the new end would be lost.
            game.Timers.SetTimer("gift", TimeSpan.FromSeconds(9));
        });

        // The first end comes at once and each later one about 9 seconds after the one before, so
        // 25 seconds contain three, and the fourth is still ahead.
        game.Clocks.Advance(25);

        Assert.Equal((3, true), (heard.Count, game.Timers.Left("gift") > TimeSpan.Zero));
    }

    [Theory]
    [InlineData("03/07/2025 12:00:01", 1)] // 60 days ahead: no timer is that long, so it counts as over
    [InlineData("soon", 0)] // unreadable, so the timer is only deleted
    public void An_impossible_end_is_dropped(string stored, int timesOver)
    {
        // Writing the text directly gets past SetTimer. The month comes first: 03/07 is 7 March,
        // 60 days after 6 January.
        game.SPrefs.SetString("offer", stored);

        game.Timers.RunTimer("offer", life, Over);
        game.Clocks.Advance(5);

        Assert.Equal((timesOver, false), (heard.Count, game.SPrefs.HasKey("offer")));
    }

    [Fact]
    public void A_day_begins_once_whatever_the_clock_does()
    {
        game.Days.OnNewDay(() => heard.Add($"{game.Days.Today.Day}"), life);

        // From the 6th at noon, the clock goes to 11 pm, the 7th, the 10th, back to the 8th, and then through the 9th and 10th to the 11th.
        foreach (var hours in new[] { 11, 1, 72, -48, 24, 24, 24 }) PassTime(TimeSpan.FromHours(hours));

        // At 11 pm it is still the 6th, so nothing is heard. Going back to the 8th and through the
        // 9th and 10th adds nothing either, because the 10th had already begun; only the 11th is
        // later.
        Assert.Equal("7 10 11", string.Join(" ", heard));
    }

    [Fact]
    public void New_days_still_begin_after_the_clock_was_years_ahead()
    {
        game.Days.OnNewDay(() => heard.Add($"{game.Days.Today.Year}"), life);

        // Going back by more than 50 days also begins a day, because the clock must have been wrong before.
        foreach (var days in new[] { 3650, -3650, 1 }) PassTime(TimeSpan.FromDays(days));

        // The third entry shows that days are counted on from the corrected date, and don't wait
        // until 2035 is reached again.
        Assert.Equal("2035 2025 2025", string.Join(" ", heard));
    }

    [Fact]
    public void A_clock_reset_by_an_empty_battery_does_not_turn_back_the_day()
    {
        var today = game.Days.Today;

        // The clock now shows the year 2000, which can't be right.
        PassTime(TimeSpan.FromDays(-9000));

        // This jump is also longer than 50 days, but unlike in the test above, the date it leads
        // to is not accepted.
        Assert.Equal(today, game.Days.Today);
    }

    /// <summary>
    /// DIGITAL_TEXT_FORMAT writes the largest unit in use and the next one, even if that is 0, and
    /// at least minutes and seconds. EVENT_TEXT_FORMAT leaves out minutes that are 0. ShowHMS has
    /// no days, so 1 day and 5 hours become 29 hours. A negative time is written as zero.
    /// </summary>
    [Theory]
    [InlineData("1.05:00:00", TimerTextStringType.DIGITAL_TEXT_FORMAT, "01d 05h")]
    [InlineData("1.00:00:00", TimerTextStringType.DIGITAL_TEXT_FORMAT, "01d 00h")]
    [InlineData("01:00:00", TimerTextStringType.DIGITAL_TEXT_FORMAT, "01h 00m")]
    [InlineData("00:59:10", TimerTextStringType.DIGITAL_TEXT_FORMAT, "59m 10s")]
    [InlineData("00:00:45", TimerTextStringType.DIGITAL_TEXT_FORMAT, "00m 45s")]
    [InlineData("00:00:45", TimerTextStringType.EVENT_TEXT_FORMAT, "45s")]
    [InlineData("00:07:05", TimerTextStringType.EVENT_TEXT_FORMAT, "07m 05s")]
    [InlineData("1.05:00:09", TimerTextStringType.DIGITAL_CLOCK_FORMAT, "01:05:00:09")]
    [InlineData("1.05:00:09", TimerTextStringType.ShowHMS, "29:00:09")]
    [InlineData("-00:00:09", TimerTextStringType.ShowMS, "00:00")]
    public void The_remaining_time_is_written_in_the_chosen_form(string left, TimerTextStringType form, string text) =>
        Assert.Equal(text, TimeSpan.Parse(left).GetRemainingTimeString(form));

    [Fact]
    public void A_stored_timer_can_be_asked_for_its_numbers()
    {
        // A timer that was never set has the text "00", and one that has ended has "00:00 ". The
        // space at the end belongs to the text.
        Assert.Equal((Text: "00", IsFinished: true, Left: (0, 0, 0, 0)), game.Timers.GetTimer("treasure"));
        game.Timers.SetTimer("treasure", new(1, 2, 3, 4), asTicks: true);
        // The text has only the minutes and seconds.
        Assert.Equal((Text: "03:04 ", IsFinished: false, Left: (1, 2, 3, 4)), game.Timers.GetTimer("treasure"));

        PassTime(TimeSpan.FromDays(2));
        Assert.Equal((Text: "00:00 ", IsFinished: true, Left: (0, 0, 0, 0)), game.Timers.GetTimer("treasure"));
    }

    /// <summary>
    /// 29 hours are 1 day and 5 hours. The units are given from days to seconds, numbers get no
    /// leading zero, and the minutes and seconds, which are 0, are left out.
    /// </summary>
    [Fact]
    public void A_form_accepts_another_separator_and_other_units() => Assert.Equal(
        "1T-5Std", TimeSpan.FromHours(29).GetRemainingTimeString(TimerTextStringType.ShowIndicators, "-", ("T", "Std", "Min", "Sek")));

    /// <summary>
    /// A part that is 0 is dropped even between two others: 1441 minutes are 1 day, 0 hours and 1
    /// minute.
    /// </summary>
    [Theory]
    [InlineData(0, "")]
    [InlineData(90, "01h:30m")]
    [InlineData(1441, "01d:01m")]
    public void Minutes_are_written_without_empty_parts(int minutes, string text) =>
        Assert.Equal(text, new RewardDataType(RewardTypes.Unlimited_Life, minutes).AmountString);

    private void Over() => heard.Add("over");

    /// <summary>
    /// Jumps first and then advances, so that the countdowns and days get a second in which to
    /// notice the jump. Each call therefore passes one second more than it is given.
    /// </summary>
    private void PassTime(TimeSpan time)
    {
        game.Calendar.Jump(time);
        game.Clocks.Advance(1);
    }
}
