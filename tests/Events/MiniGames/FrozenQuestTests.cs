/*
 * The Frozen Quest is followed through joining, winning, losing, running out of time and its
 * break, with a driven game whose clock the tests skip ahead or set back. Joined gives a game with
 * an open match, and Win reports level wins straight to the event handler without playing them.
 * Quest then reads the state, streak and record that the tests compare. Many tests kill or quit
 * the game in between, so the quest has to go on from its stored record. The first test checks the
 * count of players left on figures of its own.
 */
using System.Text.RegularExpressions;
using Dornapel.Game.App;
using Dornapel.Game.Events.Framework;
using Dornapel.Game.Events.MiniGames;
using Dornapel.Game.Levels;
using Dornapel.Game.PlayerData;
using static Dornapel.Game.Events.MiniGames.FrozenQuestEventState;

namespace Dornapel.Tests.Events.MiniGames;

public class FrozenQuestTests
{
    // The curve leaves 40 of 100 players after four wins. The extra loses its decimals, and the result stays within 1 to 100.
    [Theory]
    [InlineData(4, 3.7, 43)]
    [InlineData(4, -2.7, 38)]
    [InlineData(0, 3, 100)]
    [InlineData(8, -2, 1)]
    public void The_number_of_players_left_is_the_curve_plus_the_extras(int streak, double extra, int left)
    {
        // The curve's middle value of 0.4 belongs to 4 of 8 wins. The extra is cut before it is
        // added: -2.7 becomes -2 and gives 38, while cutting the sum of 37.3 would give 37. After
        // 8 wins, 0 - 2 is raised to 1. With one curve and two equal extras, the seed can't change
        // the result.
        var data = new FrozenQuestData(
            TotalLevelStreakToCompleteForWin: 8, TotalNumberOfPlayersThatCanJoin: 100, PlayersToAdd: [extra, extra],
            TotalRewardCoins: 10_000, LevelPlayersLeftCurves: [[1, 0.4, 0]], EventTotalRunTimeInMinutes: 1440, EventBreakInMinutes: 30);
        Assert.Equal(left, data.GetTotalPlayersLeft(randomSeed: 7, streak));
    }

    [Fact]
    public void Below_level_50_the_quest_has_no_record()
    {
        // One level below the 50 that NewGame uses by default.
        using var game = NewGame(49).Drive("home");
        Assert.Equal(NONE, Quest(game).frozenQuestEventState);
    }

    [Fact]
    public void The_number_of_players_falls_with_each_win()
    {
        using var game = NewGame().Drive("home");
        for (var seed = 0; seed < 500; seed++)
        {
            // Covers 0 to 7 wins. The list equals its distinct values in falling order only if
            // each number is smaller than the one before, so 100, 100, 60 would fail.
            var left = Enumerable.Range(0, 8).Select(streak => Quest(game).frozenQuestData.GetTotalPlayersLeft(seed, streak)).ToList();
            Assert.Equal(left.Distinct().OrderDescending(), left);
        }
    }

    /// <summary>
    /// Kills the game in mid-match, after the win, and while the prize is shown. The coins must
    /// rise by one prize in the end.
    /// </summary>
    [Fact]
    public void Seven_wins_pay_once_however_late_the_player_returns_and_whenever_the_game_is_killed()
    {
        using var game = Joined();
        Win(game, 3);
        var playersLeft = Quest(game).GetTotalPlayersLeft(3);
        // Read after three wins, to show that the prize announced during the match is the one paid
        // after seven.
        var prizeForSevenWins = Quest(game).GetEventReward().Amount;
        var coins = game.Look.Coins;
        game.Kill().Drive("home; press Frozen quest")
            .Expect(look => look.Texts.Contains("3/7") && look.Texts.Contains($"{playersLeft}/100"));
        // Four more wins complete the match, and the fifth doesn't count.
        Win(game, 5);
        Assert.Equal(7, Quest(game).Streak);
        Assert.Equal(Quest(game).frozenQuestData.TotalRewardCoins / Quest(game).GetTotalPlayersLeft(7), prizeForSevenWins);
        // After 25 hours the match's 24 hours are over, but a match that was won in time can still
        // be claimed. The next kill interrupts the panel that shows the prize.
        game.Kill(away: TimeSpan.FromHours(25)).Drive("press Tap to claim").WaitUntil(() => game.Look.Texts.Contains("You won the"));
        game.Kill().Drive("home").Expect(look => look.Coins == coins + prizeForSevenWins);
        Assert.Equal(EVENT_FINISHED, Quest(game).frozenQuestEventState);
    }

    [Fact]
    public void Two_matches_on_the_same_day_are_both_paid_even_with_the_same_random_numbers()
    {
        using var game = Joined();
        Win(game, 7);
        // Cancels what the next start adds to the seed, so that both matches get the same random numbers.
        game.Seed -= 1ul << 32;
        // 31 minutes are just longer than the break, so a second match can be joined.
        game.Kill().Drive("home; skip 31m; wait 1; press Frozen quest; press Join; home");
        // Read once the first prize is in, so the second must come on top of it. Telling matches
        // apart by their random seed alone would take the second for one already paid.
        var coins = game.Look.Coins;
        var prize = Quest(game).GetEventReward().Amount;
        Win(game, 7);
        game.Kill().Drive("home").Expect(look => look.Coins == coins + prize);
    }

    [Fact]
    public void A_tester_can_clear_a_won_match()
    {
        using var game = Joined();
        Win(game, 7);
        Quest(game).ClearData();
        Assert.Equal(READY_TO_START_EVENT, Quest(game).frozenQuestEventState);
    }

    /// <summary>
    /// Losing and quitting must have the same effect: the match ends at once, and its streak of 4
    /// stays in the record during the break and returns to 0 with the next match.
    /// </summary>
    [Theory]
    [InlineData(LevelResultType.Lose)]
    [InlineData(LevelResultType.Quit)]
    public void A_level_that_is_not_won_ends_the_match_and_the_next_match_opens_after_the_break(LevelResultType end)
    {
        using var game = Joined();
        Win(game, 4);
        game.App.InGameEventsHandler.GameLossCallback(50, end);
        game.Drive("press Frozen quest; wait 10").Expect(look => look.Texts.Contains("You lost! Better luck next time!"));
        game.Drive("home; press Frozen quest")
            .Expect(look => look.Texts.Any(text => text.StartsWith("Frozen Quest has finished. It's back in 29m")));
        // The break lasts 30 minutes. After 29 the quest is still closed, and one more minute
        // opens it.
        game.Drive("home; skip 29m; wait 2");
        Assert.Equal((EVENT_FINISHED, 4), (Quest(game).frozenQuestEventState, Quest(game).Streak));
        game.Drive("skip 1m; wait 2");
        Assert.Equal((READY_TO_START_EVENT, 0), (Quest(game).frozenQuestEventState, Quest(game).Streak));
    }

    [Fact]
    public void Without_a_break_the_next_cycle_opens_at_once()
    {
        using var game = NewGame();
        // The lookbehind keeps the name of the setting, and only its digits become 0. This must be
        // set before the game is first driven.
        game.Data["frozen-quest.json"] = Regex.Replace(TestFigures.Read("frozen-quest.json")!, """(?<=eventBreakInMinutes": )\d+""", "0");
        game.Drive("home; skip 24h; wait 2");
        Assert.Equal(READY_TO_START_EVENT, Quest(game).frozenQuestEventState);
        game.Drive("press Frozen quest; press Join; home");
        Win(game, 7);
        // Collecting closes the won match. With no break, the page must offer to join again about
        // two seconds later.
        Assert.NotNull(Quest(game).CollectEventRewards());
        game.Drive("wait 2; press Frozen quest").Expect(look => look.Controls.Contains("Join"));
    }

    [Fact]
    public void A_match_is_lost_24_hours_after_its_start_and_the_page_says_so_until_a_later_cycle()
    {
        // Joins 23 hours after the quest opened and waits another 23. The match is still running
        // after 46 hours in all, so its 24 hours count from joining.
        using var game = NewGame().Drive("home; skip 23h; wait 2; press Frozen quest; press Join; home; skip 23h; wait 2");
        Assert.Equal(EVENT_ONGOING, Quest(game).frozenQuestEventState);
        game.Drive("skip 1h; wait 2");
        Assert.True(Quest(game).CanPlayEventLoseAnimation);
        game.Kill().Drive("home");
        Assert.Equal(READY_TO_START_EVENT, Quest(game).frozenQuestEventState);
        game.Drive("press Frozen quest").Expect(look => look.Texts.Contains("Time ran out on your last quest: 0 of 7 levels won."));

        // The save of another device brings a later cycle.
        var quest = Quest(game);
        // Copies the stored record with a start time of now and loads it again, as a sync would.
        // The notice about the expired match must then be gone.
        quest.Events.Store.Write(
            quest.EventName, quest.FrozenQuestPlayerPrefs! with { frozenQuestStartTime = game.Game.Calendar.Now.Ticks });
        quest.InitializeBasicEvent();
        Assert.Null(quest.WinsOfExpiredMatch);
    }

    /// <summary>
    /// Moves the clock back by 400 days, either while the game runs or across a restart. The match
    /// would then seem to have over 400 days left, so the quest must bring its end back to within a
    /// day.
    /// </summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_match_started_with_a_clock_far_ahead_does_not_block_the_event(bool restarts)
    {
        using var game = Joined();
        if (restarts) game.Quit(TimeSpan.FromDays(-400));
        else game.Drive("skip -400d");
        game.Drive("wait 2; home");
        Assert.InRange(Quest(game).EndsAt.LeftAt(game.Now), TimeSpan.FromMinutes(1), TimeSpan.FromDays(1));
    }

    [Fact]
    public void A_page_left_open_past_its_match_does_not_join_the_next_one()
    {
        // The page must have closed by itself when the match ran out, and the new cycle must still
        // wait for the player to join.
        using var game = Joined().Drive("press Frozen quest; wait 1; skip 25h; wait 2").Expect(look => look.Open.Count == 0);
        Assert.Equal(READY_TO_START_EVENT, Quest(game).frozenQuestEventState);
    }

    [Fact]
    public void Closing_the_game_during_a_level_ends_the_match()
    {
        // Uses the full set of features instead of NewGame's two, because a real level is started
        // here.
        using var game = new DrivenGame { Level = 51 };
        game.Drive("home; press Frozen quest; press Join; home; press Level; press Play; wait 5");
        game.Kill().Drive("home");
        Assert.Equal((EVENT_FINISHED, false), (Quest(game).frozenQuestEventState, Quest(game).FrozenQuestPlayerPrefs!.eventResult));
    }

    [Fact]
    public void Animations_that_a_tester_previews_change_nothing_and_pay_nothing()
    {
        using var game = Joined();
        var record = Quest(game).FrozenQuestPlayerPrefs;
        var coins = game.Look.Coins;
        // Copies the entries first, so that running an action can't disturb the loop.
        foreach (var action in game.App.Sockets.TesterActions.Entries.Select(entry => entry.Thing).ToList())
        {
            if (!action.Name.StartsWith("Show")) continue;
            action.Run();
            // Each preview must leave one panel open. Going home closes it before the next one
            // runs.
            game.Drive("wait 4").Expect(look => look.Open.Count == 1).Drive("home");
        }
        Assert.Equal((record, coins), (Quest(game).FrozenQuestPlayerPrefs, game.Look.Coins));
    }

    // At level 100, too few levels are left for another match.
    [Theory]
    [InlineData(50)]
    [InlineData(100)]
    public void A_player_who_was_away_when_the_match_ran_out_is_told_how_far_they_got(int level)
    {
        // Six wins leave the match one short, so it expires unwon during the 25 hours away.
        using var game = Joined();
        Win(game, 6);
        game.Game.SPrefs.SetInt(DBKeys.Level, level);
        game.Quit(TimeSpan.FromHours(25)).Drive("home");
        // Setting the clock back a little changes nothing.
        game.Kill(away: TimeSpan.FromMinutes(-5)).Drive("home; press Frozen quest")
            .Expect(look => look.Texts.Contains("Time ran out on your last quest: 6 of 7 levels won."));
    }

    /// <summary>
    /// Runs only the events and this quest, so panels of other features can't get in the way of the
    /// scripted presses.
    /// </summary>
    private static DrivenGame NewGame(int level = 50) =>
        new() { Level = level, Features = () => (IFeature[])[new EventsFeature(), new FrozenQuestFeature()] };

    private static DrivenGame Joined() => NewGame().Drive("press Join; home");

    /// <summary>
    /// Each round reports a start and a win, as the handler would hear of them from a real level.
    /// Wins beyond the seventh don't raise the streak.
    /// </summary>
    private static void Win(DrivenGame game, int levels)
    {
        for (var i = 0; i < levels; i++)
        {
            // Reports the start of level 50, and then its win.
            game.App.InGameEventsHandler.ResetLevelWinDependentEventProgress(50);
            game.App.InGameEventsHandler.GameWonCallback(50);
        }
    }

    /// <summary>
    /// Looks the quest up on each call, because after a Kill the running game has a new one.
    /// </summary>
    private static FrozenQuestEvent Quest(DrivenGame game) => game.App.Find<FrozenQuestFeature>()!.Controller!.Quest;
}
