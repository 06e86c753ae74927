/*
 * Plays the game with a clock that is wrong, or set forwards or back, and checks that gifts,
 * lives, events and writes to the cloud come out as they should. Most tests run a DrivenGame: Quit
 * moves the clock by the time away, and the next use starts the game again from what it has saved.
 * The true time comes from a local variable that the server's lambda reads at each request, so a
 * test changes it between two starts. Objects taken from the game before a Quit belong to the old
 * run, so the tests fetch them again afterwards.
 */
using Dornapel.Game;
using Dornapel.Game.Economy;
using Dornapel.Game.Events.MiniGames;
using Dornapel.Game.Events.Season;
using Dornapel.Game.PlayerData;
using Dornapel.Game.UI;
using Dornapel.Platform.Time;

namespace Dornapel.Tests.PlayerData;

/// <summary>A player gains and loses next to nothing by a wrong clock.</summary>
public sealed class WrongClockTests
{
    /// <summary>
    /// The same steps run again on a day whose gifts are already taken, so each gift is only tried,
    /// and a missing one doesn't stop the script.
    /// </summary>
    private const string Collect = "home; try Daily Gift; home; try Collect; home; try Free Coins; home";

    /// <summary>The tests start on a Monday, and the secret boxes on the Saturday after it.</summary>
    private const int DaysUntilBoxes = 5;

    /// <summary>
    /// The test servers answer with this time or with one counted from it, so the days in the
    /// assertions are counted from it too.
    /// </summary>
    private static readonly DateTime Truth = GameOptions.FirstDayOfTests;

    [Fact]
    public void With_a_server_a_clock_that_is_ahead_neither_brings_nor_costs_a_gift()
    {
        // The server's lambda reads the variable answer when it is asked, not when the game is
        // made. So each start can wait for its own answer.
        var truth = Truth;
        var answer = new TaskCompletionSource<DateTime>();
        using var game = new DrivenGame { Level = 30, Options = options => options with { TimeServer = () => answer.Task } };
        Start(clockJumpInDays: 0);
        var coins = game.Look.Coins;

        // The jumps add up: the clock is one, two and then three days ahead, while the server
        // stays on the first day. The coins must not change in any round.
        for (var start = 0; start < 3; start++)
        {
            Start(clockJumpInDays: 1);
            game.Expect(look => look.Coins == coins);
        }
        Assert.Equal(DateOnly.FromDateTime(truth), game.Game.Days.Today);

        // Now a day has really passed. The clock goes from three days ahead of the first day to
        // one, which is the same day as the server's, and the new gifts must come.
        truth = truth.AddDays(1);
        Start(clockJumpInDays: -2);
        Assert.Equal(DateOnly.FromDateTime(truth), game.Game.Days.Today);
        Assert.True(game.Look.Coins > coins);

        void Start(int clockJumpInDays)
        {
            game.Quit(TimeSpan.FromDays(clockJumpInDays));
            // A task source can be completed only once, so each start needs a new one. It must be
            // in place before the driver is used, or the game would get the old answer at once.
            answer = new();
            // The first use starts the game. The server answers after all features have started.
            _ = game.Driver;
            answer.SetResult(truth);
            game.Drive(Collect);
        }
    }

    [Fact]
    public void A_day_begun_offline_by_a_wrong_clock_is_replaced_and_its_gifts_count_as_todays()
    {
        // The option calls whatever this variable holds at that moment. Assigning a new function
        // is enough to cut off the server or to change its time for the next start.
        Func<Task<DateTime>> server = () => Task.FromResult(Truth);
        using var game = new DrivenGame { Level = 30, Options = options => options with { TimeServer = () => server() } };
        game.Drive(Collect);

        server = () => Task.FromException<DateTime>(new IOException("Nobody is there."));
        // Without a server the game believes the clock, begins the day four days later and gives
        // that day's gifts. The coins are read after that.
        game.Quit(away: TimeSpan.FromDays(4)).Drive(Collect);
        Assert.Equal(DateOnly.FromDateTime(Truth).AddDays(4), game.Game.Days.Today);
        var coins = game.Look.Coins;

        // The server is back, and only an hour has really passed. The day goes back by four, but
        // its gifts must not come a second time.
        server = () => Task.FromResult(Truth.AddHours(1));
        game.Quit().Drive(Collect).Expect(look => look.Coins == coins);
        Assert.Equal(DateOnly.FromDateTime(Truth), game.Game.Days.Today);

        // The next true day brings gifts again, although it is still before the day that was begun
        // offline.
        server = () => Task.FromResult(Truth.AddDays(1));
        game.Quit().Drive(Collect).Expect(look => look.Coins > coins);
    }

    /// <summary>If the clock was a day ahead and is set right, the game stays on the later day, which then lasts for two.</summary>
    [Fact]
    public void On_a_day_that_lasts_too_long_each_box_can_be_finished_and_the_treasure_can_start_again()
    {
        using var game = new DrivenGame { Level = 60 };
        // Monday plus five days is the Saturday of the boxes. Then the clock goes back to Friday,
        // but the game has already seen Saturday and stays there.
        game.Drive("home").Quit(TimeSpan.FromDays(DaysUntilBoxes)).Drive("home").Quit(TimeSpan.FromDays(-1));
        for (var round = 0; round < 3; round++)
        {
            var box = game.Events.GetEvent<Vexo_SecretBoxController>()!;
            var treasure = game.App.Find<EndlessTreasureFeature>()!.Treasure!;
            // The box is opened before the restart below and finished after it, so its run must be
            // saved. The later rounds also show that a finished box can be opened again on the
            // same day.
            Assert.True(box.OnPlayButtonClicked());
            // The first call ends the turn, and the second the break after it.
            treasure.Periods.EventEnds();
            treasure.Periods.EventEnds();
            Assert.True(treasure.Periods.CheckEventStatus());
            Assert.NotNull(treasure.Claim(SidePanels.MainPanel, 0));

            game.Quit(TimeSpan.FromMinutes(1)).Drive("home");

            Assert.NotNull(game.Events.GetEvent<Vexo_SecretBoxController>()!.CollectAndQuit());
            // One claim was made in this round. A higher count would mean that the new turn had
            // kept claims of the turn before.
            Assert.Equal(1, game.App.Find<EndlessTreasureFeature>()!.Treasure!.GetCurrentOfferCount(SidePanels.MainPanel));
        }
    }

    [Fact]
    public void The_treasure_restarts_on_a_day_already_seen_by_a_clock_that_was_ahead()
    {
        // The jumps add up to 5 days - 1 day + 25 hours = 5 days and 1 hour. So the game comes
        // back to the day of the claim, an hour later than at the claim.
        using var game = new DrivenGame { Level = 60, Now = GameOptions.FirstDayOfTests.AddHours(-2) };
        game.Drive("home").Quit(TimeSpan.FromDays(5)).Drive("home");
        Assert.NotNull(game.App.Find<EndlessTreasureFeature>()!.Treasure!.Claim(SidePanels.MainPanel, 0));
        game.Quit(TimeSpan.FromDays(-1)).Drive("home");
        // The day that the game has already seen comes again.
        game.Quit(TimeSpan.FromHours(25)).Drive("home");
        // If the new turn had the id of the old one, the next start would bring the claim back.
        game.Quit().Drive("home");
        Assert.Equal(0, game.App.Find<EndlessTreasureFeature>()!.Treasure!.GetCurrentOfferCount(SidePanels.MainPanel));
    }

    [Theory]
    [InlineData(63)]
    [InlineData(399)]
    public void A_box_is_free_again_on_a_day_already_seen_by_a_wrong_clock(int daysAhead)
    {
        using var game = new DrivenGame { Level = 60 };
        game.Drive("home").Quit(TimeSpan.FromDays(DaysUntilBoxes + daysAhead));
        Assert.True(Box().OnPlayButtonClicked());
        Assert.NotNull(Box().CollectAndQuit());
        game.Quit(TimeSpan.FromDays(-daysAhead));
        // The player returns once a week, until that day has really come.
        for (var week = 0; week * 7 < daysAhead; week++) game.Quit(TimeSpan.FromDays(7)).Drive("home");

        // The box finished on this date under the wrong clock must not count as today's, so entry
        // costs nothing.
        Assert.Equal(0, Box().EntryAmount);
        Assert.True(Box().OnPlayButtonClicked());
        game.Quit();
        Assert.NotNull(Box().Current);

        // Starts the game if it was quit, and fetches the controller of the current run. One kept
        // from before a Quit would belong to the old run.
        Vexo_SecretBoxController Box() => game.Drive("home").Events.GetEvent<Vexo_SecretBoxController>()!;
    }

    [Fact]
    public void No_life_refills_before_the_server_has_sent_the_time()
    {
        var answer = new TaskCompletionSource<DateTime>();
        using var game = new GameRoot(new() { TimeServer = () => answer.Task });
        game.SPrefs.SetInt(DBKeys.LifeStorage, 1);
        // The due time lies ten hours back, so the game would have a reason to add lives at once
        // if it didn't wait for the server.
        var nextLifeAt = Truth.AddHours(-10);
        game.SPrefs.SetString(nameof(TimerKeys.LifeTimer), Timers.Text(nextLifeAt));

        // Adds the lives that are due, once the time is known.
        game.HeartRefillTimer.SetMaxLife(8);
        Assert.Equal(1, game.HeartRefillTimer.GetLife);

        // The server's time is one minute after the due time, so exactly one life is due: 1 + 1 =
        // 2, well below the maximum of 8.
        answer.SetResult(nextLifeAt.AddMinutes(1));
        game.Clocks.Advance(1);
        Assert.Equal(2, game.HeartRefillTimer.GetLife);
    }

    [Fact]
    public void The_treasures_turn_goes_on_after_a_restart_with_the_servers_time()
    {
        var truth = Truth;
        using var game = new DrivenGame { Level = 30, Options = options => options with { TimeServer = () => Task.FromResult(truth) } };
        var end = game.Drive("home").App.Find<EndlessTreasureFeature>()!.Treasure!.Periods.EndsAt;
        // The turn must outlast the hour that passes below. Otherwise the ends of two different
        // turns would be compared.
        Assert.True(end.LeftAt(truth) > TimeSpan.FromHours(11));

        truth = truth.AddHours(1);
        // The clock and the server move on by the same hour. The end must stay the same moment,
        // not be counted anew from the restart.
        game.Quit(TimeSpan.FromHours(1)).Drive("home");

        Assert.Equal(end, game.App.Find<EndlessTreasureFeature>()!.Treasure!.Periods.EndsAt);
    }

    [Fact]
    public void A_game_started_offline_with_a_wrong_clock_does_not_send_its_time_to_the_server()
    {
        var truth = Truth;
        var cable = new Year.Cable(new TestCloud(() => truth), isRemote: true, server: null);
        using var game = new DrivenGame { Level = 30, CloudHost = cable };
        // Signing in gives the game an account in the cloud, so that it has something to send at
        // later starts.
        game.Drive("home; press Settings; press SignIn; press Sign in; press OK; home; wait 2; home").Quit();

        cable.Cut();
        // At the next start, the clock is 25 hours behind.
        game.Quit(TimeSpan.FromHours(-25)).Drive("home");
        cable.Mend();
        game.Drive("wait 2");

        // Shows that the game did reach the cloud after the cable was mended. Without this, a game
        // that stayed silent would pass the check of the log too.
        Assert.True(game.Social.APIHandler.IsLoadedUsersAndTeams);
        Assert.DoesNotContain(game.Log, line => line.Contains("refused"));
    }

    [Theory]
    [InlineData("skip 401d", -400, false)] // 400 days behind, and set right a day later
    [InlineData("skip -1h", 0, true)] // set back by an hour while offline
    public void After_its_clock_was_set_a_game_writes_nothing_before_the_server_has_sent_the_time(string jump, int daysOff, bool isOffline)
    {
        var truth = Truth;
        var cloud = new TestCloud(() => truth);
        var cable = new Year.Cable(cloud, isRemote: true, server: null);
        using var game = new DrivenGame { Level = 30, CloudHost = cable, Now = Truth.AddDays(daysOff) };
        game.Drive("home; press Settings; press SignIn; press Sign in; press OK; home; wait 2; home");

        if (isOffline) cable.Cut();
        truth = truth.AddDays(1);
        // A new level gives the game something to write. It must arrive in the end, so holding the
        // write back is right, but losing it is not.
        game.Game.SPrefs.SetInt(DBKeys.Level, 31);
        // Runs during the next step, right after the jump.
        game.Game.Clocks.Real.After(0, () => _ = game.Social.UserManager.UpdatedUserIfRequire());
        game.Drive(jump);
        cable.Mend();
        game.Drive("wait 2");

        Assert.DoesNotContain(game.Log, line => line.Contains("refused"));
        Assert.Equal(31, cloud.Staff.Read(DocumentPaths.GetLBUserData("1"))!.Int("ReachLevel"));
    }

    [Fact]
    public void A_request_for_the_time_right_after_a_failed_one_gets_an_answer()
    {
        var clocks = new Clocks();
        var questions = 0;
        var calendar = new Vexo_ServerTimeCheckController(() => Truth.AddDays(1), clocks.Real, AskServer);
        calendar.FetchServerTime();
        clocks.Advance(0.5);

        calendar.FetchServerTime();
        // The second call comes while the first is still waiting. Together they must lead to one
        // question, which makes two with the failed one.
        calendar.FetchServerTime();
        clocks.Advance(1);

        Assert.Equal((true, 2), (calendar.IsCheckedServerTime, questions));

        Task<DateTime> AskServer()
        {
            questions++;
            return questions == 1 ? Task.FromException<DateTime>(new IOException("Nobody is there.")) : Task.FromResult(Truth);
        }
    }

    [Theory]
    [InlineData(9999)]
    [InlineData(1970)]
    public void An_impossible_time_from_the_server_is_ignored(int year)
    {
        // With 9999 this is the last second that a DateTime can hold, so adding a day to it would
        // throw. With 1970 it lies decades before the game's own time.
        var impossible = new DateTime(year, 12, 31, 23, 59, 59, DateTimeKind.Utc);
        using var game = new GameRoot(new() { TimeServer = () => Task.FromResult(impossible) });

        game.Clocks.Advance(1);

        // The request is over, but its time was not accepted. The game goes on with the day of its
        // own clock.
        Assert.Equal((true, false), (game.Calendar.IsServerTimeFatchComplete, game.Calendar.IsCheckedServerTime));
        Assert.Equal(Truth.AddDays(1).Date, game.Days.Tomorrow);
    }

    [Fact]
    public void A_clock_set_back_does_not_restart_a_week()
    {
        using var game = new DrivenGame { Level = 26, Now = new(2027, 3, 2, 12, 0, 0, DateTimeKind.Utc) };
        Feast().AddIntoCollection(15);
        Feast().OnCollectionFinish();

        // The clock goes from Tuesday, 2 March to Tuesday, 23 February and back. The 15 collected
        // items must outlive the visit to the earlier week.
        game.Quit(away: TimeSpan.FromDays(-7)).Drive("home");
        game.Quit(away: TimeSpan.FromDays(7)).Drive("home");

        Assert.Equal(15, Feast().CurrentCollectedAmount);

        Vexo_BoosterFeastEvent Feast() => game.Events.GetEvent<Vexo_BoosterFeastEvent>()!;
    }

    [Fact]
    public void A_clock_set_back_does_not_extend_a_break()
    {
        using var game = new DrivenGame { Level = 60, Now = Truth.AddDays(5) };
        var quest = game.Events.GetEvent<FrozenQuestEvent>()!;
        Assert.True(quest.OnCheckForNewMatchMakingData());
        quest.Lose();
        quest.OnCheckForEventFinished();

        game.Quit(away: TimeSpan.FromDays(-5));

        quest = game.Events.GetEvent<FrozenQuestEvent>()!;
        // The break must be counted from the new time. If its end had stayed where it was, five
        // days more would be left, about 7230 minutes instead of 30. A missing break fails here as
        // well, because Value throws on null.
        Assert.InRange((quest.frozenQuestEventTimeHandler.BreakEnd - game.Game.Calendar.Now)!.Value.TotalMinutes, 28, 30);
    }
}
