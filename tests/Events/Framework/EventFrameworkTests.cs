/*
 * Runs whole games with the CherryHunt, and a few with real events, to check how the framework
 * opens, counts, ends and pays events. Most tests drive the screen with a script of presses, waits
 * and time skips, then look at the screen, at the event's list of calls or at its record. Kill and
 * Quit restart the game, optionally after some days away. An event fetched before a restart
 * belongs to the earlier run, so it is fetched again through CherryHunt.In.
 */
using Dornapel.Game.App;
using Dornapel.Game.Economy;
using Dornapel.Game.Events.EventsPage;
using Dornapel.Game.Events.Framework;
using Dornapel.Game.Events.Inbox;
using Dornapel.Game.Events.Season;
using Dornapel.Game.Foundation;
using Dornapel.Game.UI;
using Dornapel.Platform.Input;

namespace Dornapel.Tests.Events.Framework;

/// <summary>
/// Every test starts on Monday, 6 January 2025, at noon. The <see cref="CherryHunt"/> runs from Monday to Wednesday, and names a period by
/// its first day: "began 6", "ended 6".
/// </summary>
public class EventFrameworkTests
{
    /// <summary>
    /// The list of features is the order of starting. The first two types from an Events namespace
    /// must be the framework and the inbox, and no type may occur twice.
    /// </summary>
    [Fact]
    public void The_framework_and_the_inbox_start_before_every_event_and_nothing_starts_twice()
    {
        var all = Game.Features.All().Select(feature => feature.GetType()).ToList();
        var events = all.Where(type => type.Namespace!.Contains(".Events.")).Select(type => type.Name);
        Assert.Equal(["EventsFeature", "InboxFeature"], events.Take(2));
        Assert.Distinct(all);
    }

    [Fact]
    public void Starting_a_feature_before_one_that_it_needs_is_an_error()
    {
        const string error = "CookRushFeature goes without EventsFeature";
        // The message is announced as expected, so that the test can go on and check that it was
        // logged exactly once.
        using var game = new DrivenGame { Features = () => [new CookRushFeature(), new EventsFeature()], ExpectedErrors = { error } };
        game.Drive("home");
        Assert.Single(game.Log, line => line.Contains(error));
    }

    [Fact]
    public void A_win_counts_at_once_and_flies_to_the_button_and_a_loss_counts_for_nothing()
    {
        using var game = CherryHunt.Driven();
        // The invitation opens by itself after a short wait and is closed by going home before the
        // level is played.
        game.Drive("wait 5").Expect(look => look.Texts.Contains("An invitation")).Drive("home; press Level; press Play; lose; home");
        var hunt = CherryHunt.In(game);
        // The record is still null after a loss: a basket is only created when something changes
        // it.
        Assert.Null(hunt.Record.Current);

        game.Drive("press Level; press Play; win");
        var cherries = hunt.Record.Current!.Cherries;
        Assert.Equal(["began 6", "lost", "won"], hunt.Heard);
        // The record already holds the cherries, but the button shows 0 until the player is home
        // and the points have flown to it.
        Assert.Equal(0, CherriesOnButton(hunt));

        game.Drive("home").WaitUntil(() => hunt.LastAddedProgress == 0).Drive("home; press Cherries")
            .Expect(look => look.Texts.Contains("The hunt"));
        // The game is killed, not quit, so the cherries must have been stored before.
        Assert.Equal(cherries, CherryHunt.In(game.Kill()).Record.Current!.Cherries);
    }

    [Fact]
    public void A_press_skips_the_flight_but_not_the_points()
    {
        using var game = CherryHunt.Driven().Drive("home");
        var hunt = CherryHunt.In(game);
        // The points are awarded directly, and loading the scene again starts the flight. After
        // 0.4 seconds it must still be under way, with all 4 points pending, or the press below
        // would prove nothing.
        hunt.OnPointsWon(4);
        game.App.SceneController.Load(MyScenes.LevelScene);
        game.WaitUntil(() => game.Look.Texts.Contains("+4")).Drive("wait 0.4");
        Assert.Equal(4, hunt.LastAddedProgress);

        // The pointer goes straight to the input, at a bare position and not on a named button,
        // because a press anywhere should cut the flight short.
        game.App.Ui.Input.Take(new Pointer(PointerPhase.Down, new(540, 400)));
        game.Drive("wait 0.1");
        Assert.Equal(4, CherriesOnButton(hunt));
    }

    [Fact]
    public void An_event_with_other_players_asks_first_for_a_connection_and_then_for_a_sign_in()
    {
        using var game = CherryHunt.Driven(level: 5, () => new AccountFeature());
        // The calendar is changed before the game is first driven, so that it starts with both
        // conditions in the row.
        game.Data[EventCalendarData.File] =
            CherryHunt.Calendar.Replace("\"unlockedAt\"", "\"isNetRequire\": true, \"isRequiredLogiIn\": true, \"unlockedAt\"");
        // With these conditions, no invitation opens by itself; the player has to press the
        // button.
        game.Drive("wait 5").Expect(look => look.Open.Count == 0);

        // The conditions are lifted one at a time. Without a connection NoInternet appears, with
        // one SignIn, and only after the login the invitation.
        game.Game.Cloud.IsUnplugged = true;
        game.Drive("wait 1; press Cherries").Expect(look => look.Open is ["NoInternet"]);
        game.Game.Cloud.IsUnplugged = false;
        game.Drive("home; press Cherries").Expect(look => look.Open is ["SignIn"]).Drive("home");
        game.Game.GameUtilities.SetLogin();
        game.Drive("press Cherries").Expect(look => look.Texts.Contains("An invitation"));
    }

    [Fact]
    public void The_treasure_follows_its_row_in_the_schedule_and_appears_in_the_calendar()
    {
        using var game = new DrivenGame
        {
            Level = 14,
            Features = () => (IFeature[])[new EndlessTreasureFeature(), new EventsFeature(), new EventsPageFeature()],
        };
        // Turns the cherry row into one for the treasure, from Tuesday to Wednesday. At noon on
        // Monday it is therefore listed in the calendar but not open.
        game.Data[EventCalendarData.File] = CherryHunt.Calendar.Replace("Cherries", EventKeys.EndlessTreasure)
            .Replace("Event/TaskHunt", "Treasure/Title").Replace("\"endDay\"", "\"startDay\": \"Tuesday\", \"endDay\"");
        var treasure = game.Drive("home").App.Find<EndlessTreasureFeature>()!.Treasure!;
        Assert.False(treasure.Periods.IsOpen);
        game.Drive("press Events; press Calendar").Expect(look => look.Texts.Contains("Endless Treasure"));

        // Twice 12 hours from Monday noon lead to Tuesday noon, with a short run at midnight
        // between them.
        game.Drive("skip 12h; wait 2; skip 12h; wait 2");
        // Now it is Tuesday, so the next check opens the treasure.
        Assert.True(treasure.Periods.CheckEventStatus());
        Assert.True(treasure.Periods.IsOpen);
    }

    /// <summary>
    /// The game starts at level 4, one below the unlock level. The period must begin before the win
    /// is reported, or "won" would be missing or come first.
    /// </summary>
    [Fact]
    public void The_win_that_unlocks_an_event_counts_for_it()
    {
        using var game = CherryHunt.Driven(level: 4).Drive("home; press Cherries");
        game.Expect(look => look.Texts.Contains("Task Hunt unlocks at level 5!")).Drive("press Level; press Play; win");
        Assert.Equal(["began 6", "won"], CherryHunt.In(game).Heard);
    }

    [Fact]
    public void A_period_ends_at_midnight_and_its_button_stays_only_with_something_to_collect()
    {
        using var game = CherryHunt.Driven().Drive("home");
        var hunt = CherryHunt.In(game);
        hunt.Record.Change(basket => basket.Cherries = 10);

        // Three days from Monday noon is Thursday noon, half a day after the period ended at
        // midnight.
        game.Drive("skip 3d; wait 2");
        Assert.Equal(["began 6", "ended 6"], hunt.Heard);
        Assert.Equal(EventStatus.completedAndCanCollect, hunt.thisEvent.status);
        Assert.True(((SideButton)game.App.Home.Find("Cherries")!).State?.CanCollect);

        // The first call pays and the second returns null, so the same result can't be collected
        // twice.
        Assert.NotNull(hunt.CollectEventRewards());
        Assert.Null(hunt.CollectEventRewards());
        // From Thursday noon to the start of Monday it is three and a half days, hence "03d".
        // After a restart the button is gone, as nothing is left to collect.
        game.Drive("press Cherries").Expect(look => look.Texts.Any(text => text.StartsWith("Task Hunt has finished. It's back in 03d")));
        Assert.Null(game.Quit().Drive("home").App.Home.Find("Cherries"));
    }

    [Fact]
    public void A_button_returns_to_its_size_after_receiving_something()
    {
        using var game = CherryHunt.Driven().Drive("home");
        var button = game.App.Home.Find("Cherries")!;
        var size = Size();
        game.App.Ui.ItemMover.PlayTrophiesCollectAnimation(3, button);
        game.Drive("wait 5");
        Assert.Equal(size, Size(), tolerance: 0.01f);

        // Measures the width on the surface between two converted points, so a scale left over
        // from the animation would show.
        float Size() => button.ToSurface(button.Size).X - button.ToSurface(default).X;
    }

    [Fact]
    public void Results_wait_through_later_periods_and_each_is_paid_once()
    {
        using var game = CherryHunt.Driven();
        // Each basket belongs to a period of its own, two weeks after the last. Current is null at
        // the start of each round, as the new period has no basket yet.
        foreach (var cherries in new[] { 10, 3, 12 })
        {
            Assert.Null(CherryHunt.In(game).Record.Current);
            CherryHunt.In(game).Record.Change(basket => basket.Cherries = cherries);
            game.Kill(away: TimeSpan.FromDays(14));
        }

        var coins = game.Look.Coins;
        var endOfFirstPeriod = new DateTime(2025, 1, 9);
        // The oldest unpaid result comes first: the period from 6 January, which ended as the 9th
        // began.
        Assert.Equal(endOfFirstPeriod, CherryHunt.In(game).Record.Ended!.Period.End);
        // Restarts before each collection, so the waiting results and the payments made must both
        // survive it. The third round finds nothing left.
        for (var i = 0; i < 3; i++) CherryHunt.In(game.Kill()).CollectEventRewards();
        // Ten cherries and twelve pay 100 coins each, and three pay nothing.
        Assert.Equal(coins + 200, game.Look.Coins);
    }

    /// <summary>
    /// The clock is wrong by 57 whole weeks, forwards or backwards, so the weekday stays the same
    /// and the hunt is running at the wrong date too.
    /// </summary>
    [Theory]
    [InlineData(57)]
    [InlineData(-57)]
    public void A_period_ended_by_a_wrong_clock_continues_and_is_paid_once(int weeks)
    {
        using var game = CherryHunt.Driven();
        CherryHunt.In(game.Drive("home")).Record.Change(basket => basket.Cherries = 3);
        AwayAndBack();
        Assert.Equal(3, CherryHunt.In(game).Record.Current?.Cherries);

        CherryHunt.In(game).Record.Change(basket => basket.Cherries = 10);
        // The reward is taken while the clock is wrong. Back in the right week, the basket returns
        // with its ten cherries but must already be marked as paid.
        AwayAndBack(() => Assert.NotNull(CherryHunt.In(game).CollectEventRewards()));
        Assert.Null(CherryHunt.In(game).CollectEventRewards());
        Assert.Equal(10, CherryHunt.In(game).Record.Current?.Cherries);
        Assert.Null(CherryHunt.In(game.Kill(away: TimeSpan.FromDays(7))).CollectEventRewards());

        // Restarts at the wrong date, where the period counts as ended, does what is asked there
        // and restarts at the right date.
        void AwayAndBack(Action? then = null)
        {
            game.Kill(away: TimeSpan.FromDays(7 * weeks)).Drive("home");
            then?.Invoke();
            game.Kill(away: TimeSpan.FromDays(-7 * weeks)).Drive("home");
        }
    }

    [Fact]
    public void An_unreadable_record_is_kept_aside_and_its_event_starts_over()
    {
        using var game = CherryHunt.Driven();
        CherryHunt.In(game).Record.Change(basket => basket.Cherries = 7);
        // Overwrites the stored text after the change, so the next start reads broken JSON in
        // place of the basket with seven cherries.
        game.Game.SPrefs.SetString("Cherries_Record", "{ oh");
        var hunt = CherryHunt.In(game.Kill().Drive("home"));
        Assert.Null(hunt.Record.Current);
        // The event must accept new progress, while the unreadable text stays under a second key
        // and the new record reaches the cloud save.
        Assert.True(hunt.Record.Change(basket => basket.Cherries++));
        Assert.Equal("{ oh", game.Game.SPrefs.GetString("Cherries_Record.damaged"));
        Assert.True(game.Game.CloudSave.UserData.GetUserData().ContainsKey("Cherries_Record"));
    }

    [Fact]
    public void A_tester_can_end_a_period_and_start_another()
    {
        using var game = CherryHunt.Driven().Drive("home");
        var hunt = CherryHunt.In(game);
        hunt.Record.Change(basket => basket.Cherries = 10);
        // Ending the period by hand moves the ten cherries to Ended. Beginning another leaves that
        // result unpaid and starts without a basket.
        hunt.Events.EndNow("Cherries");
        Assert.True(!hunt.IsOffered && hunt.Record.Ended is not null);

        hunt.Events.BeginNow("Cherries");
        Assert.True(hunt is { IsOffered: true, IsOpenOnce: false, Record: { Current: null, Ended: not null } });
        // The next week follows the calendar again.
        Assert.Equal(new DateTime(2025, 1, 13), CherryHunt.In(game.Quit(TimeSpan.FromDays(7))).Timer.Period?.Start);
    }

    [Fact]
    public void A_score_is_capped_and_starts_over_in_each_period_and_spent_coins_can_be_a_goal()
    {
        using var game = CherryHunt.Driven();
        var store = CherryHunt.In(game).Events.Store;
        store.AddScore("Cherries", 999_990);
        // 999,990 and 50 would make 1,000,040, so the cap applies.
        store.AddScore("Cherries", 50);
        Assert.Equal(999_999, store.GetScore("Cherries"));
        // The goal counts the 25 coins paid and not the 5 received.
        game.Game.Rewards.Buy(coins: 25, [new(RewardTypes.Coin, 5)]);
        Assert.Equal(["began 6", "spendCoin 25"], CherryHunt.In(game).Heard);

        game.Drive("skip 3d");
        // It is Thursday. The event isn't running, so nothing counts.
        store.AddScore("Cherries", 1);
        Assert.Equal(0, store.GetScore("Cherries"));
        // It is Monday the 13th, a new period, so the score is 5 and not the old cap.
        game.Drive("skip 4d");
        store.AddScore("Cherries", 5);
        Assert.Equal(5, store.GetScore("Cherries"));
    }

    /// <summary>
    /// The sessions count as 120 and 60 seconds, and (120 + 60) / 2 = 90.
    /// </summary>
    [Fact]
    public void The_base_time_of_contests_is_the_average_of_the_shortest_and_the_longest_session()
    {
        using var game = CherryHunt.Driven(level: 2);
        // A killed session counts up to its last whole minute, so these are 120 and 60 seconds.
        foreach (var seconds in new[] { 130, 70 }) game.Drive($"wait {seconds}").Kill();
        Assert.Equal(90, game.Game.GameUtilities.BotScoreIncreaseBaseTimer);
    }

    /// <summary>
    /// Reads the first shown event, so it fits only games in which the hunt is the sole event.
    /// </summary>
    private static int CherriesOnButton(CherryHunt hunt) => hunt.Events.Shown[0].Progress!.currentProgress;
}
