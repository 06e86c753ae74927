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
    public void A_countdown_ticks_every_second_and_is_over_once(int seconds, string expected)
    {
        game.Timers.CountDown(TimeSpan.FromSeconds(seconds), life, Over, left => heard.Add($"{left.TotalSeconds}"));

        game.Clocks.Advance(10);

        Assert.Equal(expected, string.Join(" ", heard));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_countdown_follows_its_stored_timer_through_an_extension_a_sleep_and_a_restart(bool asTicks)
    {
        game.Timers.SetTimer("offer", TimeSpan.FromMinutes(30), asTicks);
        var timer = game.Timers.RunTimer("offer", life, Over);
        game.MyDB.AddInTimer("offer", 30);
        game.MyDB.AddInTimer("another", 5);
        PassTime(TimeSpan.FromMinutes(45));
        // Of the hour, 45 minutes and a second have passed.
        Assert.Equal((0, 14), (heard.Count, timer.remainingTimeSpan.Minutes));

        PassTime(TimeSpan.FromHours(5));
        Assert.Equal((1, true), (heard.Count, game.MyDB.IsTimerNull("offer")));

        game.Timers.SetTimer("offer", TimeSpan.FromMinutes(1));
        PassTime(TimeSpan.FromMinutes(2));
        Assert.Equal(2, heard.Count);
    }

    [Fact]
    public void A_timer_that_is_set_again_at_its_end_runs_on()
    {
        game.Timers.RunTimer("gift", life, () =>
        {
            Over();
            game.Timers.SetTimer("gift", TimeSpan.FromSeconds(9));
        });

        game.Clocks.Advance(25);

        Assert.Equal((3, true), (heard.Count, game.Timers.Left("gift") > TimeSpan.Zero));
    }

    [Theory]
    [InlineData("03/07/2025 12:00:01", 1)]
    [InlineData("soon", 0)]
    public void A_nonsensical_end_is_dropped(string stored, int timesOver)
    {
        game.SPrefs.SetString("offer", stored);

        game.Timers.RunTimer("offer", life, Over);
        game.Clocks.Advance(5);

        Assert.Equal((timesOver, false), (heard.Count, game.SPrefs.HasKey("offer")));
    }

    [Fact]
    public void A_day_begins_once_whatever_the_clock_does()
    {
        game.Days.OnNewDay(() => heard.Add($"{game.Days.Today.Day}"), life);

        // The first of these days is the 6th, at noon.
        foreach (var hours in new[] { 11, 1, 72, -48, 24, 24, 24 }) PassTime(TimeSpan.FromHours(hours));

        Assert.Equal("7 10 11", string.Join(" ", heard));
    }

    [Fact]
    public void A_clock_that_was_years_ahead_costs_no_days()
    {
        game.Days.OnNewDay(() => heard.Add($"{game.Days.Today.Year}"), life);

        foreach (var days in new[] { 3650, -3650, 1 }) PassTime(TimeSpan.FromDays(days));

        Assert.Equal("2035 2025 2025", string.Join(" ", heard));
    }

    [Fact]
    public void A_clock_reset_by_an_empty_battery_does_not_turn_back_the_day()
    {
        var today = game.Days.Today;

        PassTime(TimeSpan.FromDays(-9000));

        Assert.Equal(today, game.Days.Today);
    }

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
        Assert.Equal((Text: "00", IsFinished: true, Left: (0, 0, 0, 0)), game.Timers.GetTimer("treasure"));
        game.Timers.SetTimer("treasure", new(1, 2, 3, 4), asTicks: true);
        Assert.Equal((Text: "03:04 ", IsFinished: false, Left: (1, 2, 3, 4)), game.Timers.GetTimer("treasure"));

        PassTime(TimeSpan.FromDays(2));
        Assert.Equal((Text: "00:00 ", IsFinished: true, Left: (0, 0, 0, 0)), game.Timers.GetTimer("treasure"));
    }

    [Fact]
    public void A_form_accepts_other_separators() => Assert.Equal(
        "1T-5Std", TimeSpan.FromHours(29).GetRemainingTimeString(TimerTextStringType.ShowIndicators, "-", ("T", "Std", "Min", "Sek")));

    [Theory]
    [InlineData(0, "")]
    [InlineData(90, "01h:30m")]
    [InlineData(1441, "01d:01m")]
    public void Minutes_are_written_without_empty_parts(int minutes, string text) =>
        Assert.Equal(text, new RewardDataType(RewardTypes.Unlimited_Life, minutes).AmountString);

    private void Over() => heard.Add("over");

    private void PassTime(TimeSpan time)
    {
        game.Calendar.Jump(time);
        game.Clocks.Advance(1);
    }
}
