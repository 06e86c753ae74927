/*
 * Tests the contests against simulated rivals: Chef Race, Bomb Dash, Spring Masters and Chef
 * League. Each test starts a game with Rivals.Driven, joins through the panels or with
 * ActivateEvent, and gains points by Report or AddScore. The table is worked out from the stored
 * group and the clock, so tests move the calendar or edit the stored text and then read the table
 * again. A prize must be paid once, whether the player claims it at once, comes back days later or
 * loses the app halfway. After a restart, contests are fetched again from the game.
 */
using System.Text.RegularExpressions;
using Dornapel.Game.App;
using Dornapel.Game.Board;
using Dornapel.Game.Engine;
using Dornapel.Game.Events.Competitive;
using Dornapel.Game.Events.Framework;
using Dornapel.Game.Foundation;
using Dornapel.Game.PlayerData;
using Dornapel.Game.UI;

namespace Dornapel.Tests.Events.Competitive;

public class ContestTests
{
    [Fact]
    public void A_race_starts_only_on_Start_and_the_first_to_finish_wins_however_late_they_return()
    {
        using var game = Rivals.Driven(EventKeys.ChefRace).Drive("home");
        // Coming home must not join the race, unlike contests that the player enters without a
        // press on Start.
        Assert.False(game.Contest(EventKeys.ChefRace).HasDataKey);
        // On the panel before a level, Start belongs to the race, and opens its page. The level's own button is Play.
        game.Drive("press Level; press Start; wait 1").Expect(look => look.Open[^1].Contains("PlayArea"));
        // The text 0/15 shows that the race is running and has its finish at 15 won levels, which
        // Report then plays in one go.
        game.Drive("back").Expect(look => look.Texts.Contains("0/15")).Drive("home").Report(levels: 15);

        // The rivals have 70 more hours to finish, but the player got there first and must stay
        // first. The coins are read after the restart, before anything is claimed.
        var coins = game.Kill(away: TimeSpan.FromHours(70)).Coins;
        // Coming home also claims the prize.
        game.Drive("wait 6; home; home");
        Assert.Equal(coins + 500, game.Coins);
        // After one more restart the table is gone, so the claimed race can't be shown or paid
        // again.
        Assert.Null(game.Kill().Contest(EventKeys.ChefRace).Table);
    }

    [Fact]
    public void A_lost_race_is_shown_once_before_the_next_and_a_claim_survives_a_kill()
    {
        using var game = Rivals.Driven(EventKeys.ChefRace).Drive("home; press Chef Race; press Start; wait 1; home");
        // The rivals win the race within this hour.
        game.Drive("skip 1h");
        var race = game.Contest(EventKeys.ChefRace);
        var coins = game.Coins;
        game.Report(levels: 15);
        // Four rivals finished before the player, and a fifth place has no prize. The race counts
        // as finished although its period goes on.
        Assert.True(race.Table is { Player.Rank: 5, Prize.Count: 0, IsEventFinished: true });
        // The first press shows the lost race and "back" closes it. The second press must lead to
        // the start of a new race, or Start would not be found.
        game.Drive("press Chef Race; back; wait 1; press Chef Race; press Start; wait 1; home").Report(levels: 15);
        // The kill comes right after the press on Claim, before any animation can end. The claim
        // has to be stored by then.
        game.Drive("press Chef Race; press Claim").Kill().Drive("home");
        Assert.Equal(coins + 500, game.Coins);
        Assert.True(game.Contest(EventKeys.ChefRace) is Vexo_ChefRaceController { IsWinToday: true, Table.Player.IsClaimed: true });
    }

    [Fact]
    public void Two_won_races_are_claimed_one_after_the_other_and_neither_is_shown_as_lost()
    {
        using DrivenGame game = Rivals.Driven(EventKeys.ChefRace), other = Rivals.Driven(EventKeys.ChefRace);
        // The races begin a minute apart, because they are stored by their start.
        var wonRaces = Array.ConvertAll([game.Drive("home; skip 1m"), other.Drive("home")], device =>
        {
            device.Contest(EventKeys.ChefRace).ActivateEvent();
            device.Contest(EventKeys.ChefRace).AddScore(15);
            // Returns one JSON object for each device. For {"a":1} and {"b":2}, the code below
            // cuts the touching braces and joins the rest with a comma to {"a":1,"b":2}. This
            // needs two different keys, hence the minute between the starts.
            return device.Game.SPrefs.GetString("WonRaces");
        });
        // Both are JSON objects, which become one.
        game.Game.SPrefs.SetString("WonRaces", $"{wonRaces[0][..^1]},{wonRaces[1][1..]}");
        var coins = game.Coins;

        // The two races are claimed by separate presses, and the one still waiting must not appear
        // as a lost race in between.
        game.Drive("press Chef Race; wait 6; press Claim; wait 1")
            .Expect(look => !look.Texts.Any(text => text.StartsWith("This race is over")));
        game.Drive("home; press Chef Race; wait 6; press Claim; home");
        Assert.Equal(coins + 2 * 500, game.Coins);
    }

    [Fact]
    public void A_tester_can_undo_a_won_race()
    {
        using var game = Rivals.Driven(EventKeys.ChefRace).Drive("home");
        var race = game.Contest(EventKeys.ChefRace);
        race.ActivateEvent();
        race.AddScore(16);
        // Sixteen points are past the finish at 15. Taking two away puts the player short of it
        // again, so the pending prize has to disappear.
        race.AddScore(-2);
        Assert.Empty(race.PendingRewards);
        race.AddScore(2);
        // Clearing must work even though the race has just been won a second time and its prize is
        // waiting.
        race.ClearDataKey();
        Assert.Null(race.Table);
    }

    [Fact]
    public void A_race_ended_by_a_wrong_clock_continues()
    {
        using var game = Rivals.Driven(EventKeys.ChefRace).Drive("home; press Chef Race; press Start; wait 1; home");
        game.Report(levels: 4);
        game.Quit(away: TimeSpan.FromDays(400)).Drive("home");
        // The two jumps of 400 days cancel each other out. The four levels from before must still
        // be there, so one more win makes 5.
        game.Quit(away: TimeSpan.FromDays(-400)).Drive("home").Report(levels: 1);
        Assert.True(game.Contest(EventKeys.ChefRace).Table is { IsTodaysData: true, Player.ReachScore: 5 });
    }

    [Fact]
    public void Nobody_can_join_a_race_in_its_last_half_hour()
    {
        using DrivenGame late = Rivals.Driven(EventKeys.ChefRace), early = Rivals.Driven(EventKeys.ChefRace);
        foreach (var game in (DrivenGame[])[late, early])
        {
            var end = game.Drive("home").Contest(EventKeys.ChefRace).Timer.Period!.Value.End;
            // Stays away just long enough to return 31 minutes before the end, when joining is
            // still possible.
            game.Quit(away: end.AddMinutes(-31) - game.Now).Drive("home");
        }

        // One player joins with 31 minutes left and the other doesn't. Two minutes later, 29 are
        // left: the race stays open to the first and is closed to the second.
        early.Contest(EventKeys.ChefRace).ActivateEvent();
        foreach (var game in (DrivenGame[])[late, early]) game.Drive("skip 2m; wait 1");
        Assert.Equal((false, true), (late.Contest(EventKeys.ChefRace).IsOffered, early.Contest(EventKeys.ChefRace).IsOffered));
        // Joining by code is refused as well, with null as the result, so the rule doesn't depend
        // on a hidden button.
        Assert.Null(late.Contest(EventKeys.ChefRace).ActivateEvent());
    }

    [Fact]
    public void The_leader_of_a_race_that_ends_unfinished_has_no_gift()
    {
        using var game = Rivals.Driven(EventKeys.ChefRace).Drive("home; press Chef Race; press Start; wait 1; home");
        game.Report(levels: 4);
        // Makes sure that the gift is visible while the race runs. Otherwise the check after the
        // end would pass even if the control had another name.
        game.Drive("press Chef Race; wait 3").Expect(look => look.Controls.Contains("Gift of place 1"));
        game.Events.EndNow(EventKeys.ChefRace);
        game.Drive("wait 3").Expect(look => !look.Controls.Contains("Gift of place 1") && !look.Controls.Contains("Claim"));
    }

    [Theory]
    [InlineData(EventKeys.BombDash, "Bomb Dash")]
    [InlineData(EventKeys.ChefLeague, "Chef League")]
    public void An_open_page_says_that_its_event_has_finished_even_to_a_player_without_points(string name, string button)
    {
        // "Finished" must be missing at first, so that finding it later proves that the open page
        // has changed.
        using var game = Rivals.Driven(name).Drive($"wait 4; home; press {button}; wait 1")
            .Expect(look => !look.Texts.Contains("Finished"));
        // The page stays open while the clock passes the end of the period. Continue must then
        // close it without opening another panel.
        game.Drive("skip 32d; wait 2").Expect(look => look.Texts.Contains("Finished")).Drive("press Continue; wait 1")
            .Expect(look => look.Open.Count == 0);
    }

    [Theory]
    [InlineData(EventKeys.ChefLeague, "Chef League")]
    [InlineData(EventKeys.ChefRace, "Chef Race")]
    public void A_finished_contest_shows_when_it_returns(string name, string button)
    {
        using var game = Rivals.Driven(name).Drive("wait 4; home");
        game.Events.EndNow(name);
        // Days drops the started day: 6 days and 23 hours give 6, which the format 00 turns into
        // "06d". The check reads just the start of the sentence, since the rest depends on the
        // time of day.
        var days = (game.Contest(name).Timer.Next!.Value.Start - game.Now).Days;
        game.Drive($"wait 1; press {button}")
            .Expect(look => look.Texts.Any(text => text.StartsWith($"{button} has finished. It's back in {days:00}d")));
    }

    [Fact]
    public void A_locked_contest_shows_its_level()
    {
        using var game = Rivals.Driven(EventKeys.BombDash).Drive("home");
        var timer = game.Contest(EventKeys.BombDash).Timer;
        // Sets the player one level below the unlocking level, the highest at which the contest is
        // still locked.
        game.Game.SPrefs.SetInt(DBKeys.Level, timer.UnlockedAt - 1);
        game.Drive("wait 1; press Bomb Dash").Expect(look => look.Texts.Contains($"Event unlocks at level {timer.UnlockedAt}"));
    }

    // Rank -1 is the last.
    [Theory]
    [InlineData(EventKeys.BombDash, 500, 1, 750)]
    [InlineData(EventKeys.BombDash, 1, 5, 0)]
    [InlineData(EventKeys.SpringMasters, 500, 1, 750)]
    [InlineData(EventKeys.SpringMasters, 1, 5, 0)]
    [InlineData(EventKeys.ChefLeague, 50, 1, 1500)]
    [InlineData(EventKeys.ChefLeague, 1, -1, 0)]
    public void The_result_waits_for_a_player_who_was_away_and_is_paid_once(string name, int points, int rank, int pay)
    {
        using var game = Rivals.Driven(name).Drive("wait 4; home");
        game.Contest(name).AddScore(points);
        // Points alone give nothing to claim. The reward appears when the period is over.
        Assert.Empty(game.Contest(name).PendingRewards);

        var table = game.Kill(away: TimeSpan.FromDays(2)).Contest(name).Table!;
        // The number of rows differs between groups, so the last rank is taken from the table when
        // the case gives -1.
        Assert.Equal((false, rank < 0 ? table.Rows.Count : rank), (table.IsTodaysData, table.Player.Rank));
        var button = game.Events.Shown.First(one => one.Rules.EventName == name).State!.Value;
        // The button offers a claim only if there is a prize, but it shows the final rank in both
        // cases.
        Assert.Equal((pay > 0, game.Contest(name).RankText(table.Player.Rank)), (button.CanCollect, button.Mark));
        var coins = game.Coins;
        game.Drive("press Tap to claim");

        // A kill before the claim loses nothing, and a kill while the chest opens pays nothing twice.
        var stepsBeforeEachKill = pay > 0 ? (string[])["wait 1", "wait 1; press Claim"] : ["wait 1; back"];
        // With a prize the loop runs twice: it restarts once with the reward on the screen and
        // once right after the press on Claim. The reward must therefore come back after the first
        // kill. Without a prize, "back" closes the ranking and one restart is enough.
        foreach (var steps in stepsBeforeEachKill)
            game.WaitUntil(() => game.Look.Texts.Contains(pay > 0 ? "Your reward" : "Final ranking")).Drive(steps).Kill();
        game.Drive("wait 4; home");
        Assert.Equal(coins + pay, game.Coins);
        // With the claim done, or the ranking seen, the old table is dropped and makes room for
        // the next period.
        Assert.Null(game.Contest(name).Table);

        // The claim is recorded by the period's first day, because another device may claim the prize of another period.
        Assert.True(game.Game.PaidDeeds.IsDone(PaidDeeds.OfDay(name, game.Contest(name).Timer.Latest!.Value.Start)));

        game.Events.BeginNow(name);
        game.Contest(name).ActivateEvent();
        // The new period starts from zero, so points of the finished one are not carried over.
        Assert.Equal(0, game.Contest(name).Table!.Player.Gain);
    }

    [Fact]
    public void Points_count_only_in_won_levels_and_those_for_spring_masters_only_online()
    {
        using var game = Rivals.Driven(EventKeys.SpringMasters).Drive("wait 4; home");
        // Runs a second contest beside the first, so that the same levels can count for both.
        game.Events.BeginNow(EventKeys.BombDash);
        var spring = game.Contest(EventKeys.SpringMasters);
        var dash = game.Contest(EventKeys.BombDash);
        dash.ActivateEvent();
        // The level is lost although the bombs and springs were used, so neither score may change,
        // and neither may the progress shown for the last level.
        game.Report(levels: 1, UseSpecials, isWon: false);
        Assert.Equal((0, 0, 0), (Score(DBKeys.SpringScore), Score(DBKeys.BlastScore), dash.LastAddedProgress));
        game.Report(levels: 1, UseSpecials);
        game.Game.Cloud.IsUnplugged = true;
        // The short wait lets the game notice the lost connection. This win adds to the bombs but
        // not to the springs.
        game.Drive("wait 2").Report(levels: 1, UseSpecials);
        // Springs: 1 for the swap and 18 for the squares, in the level won online. Bombs: 1 in each won level.
        Assert.Equal((19, 19, 2), (Score(DBKeys.SpringScore), spring.Table!.Player.Gain, Score(DBKeys.BlastScore)));

        // Reads the stored number itself, so the test sees what was saved and not what a contest
        // object remembers.
        int Score(string key) => game.Game.SPrefs.GetInt(key);

        // Report runs this during the level. It reports one destroyed bomb, one swap of two
        // boosters and one use that hits 18 squares.
        static void UseSpecials(InGameEventsHandler level)
        {
            level.DropDestroyedCallbacks(DropItemType.Bomb);
            level.SwapCallback(SwapType.MultiColorBooster_MultiColorBooster);
            level.MultiColorBoosterUsed(default, 18);
        }
    }

    [Fact]
    public void The_starting_gift_is_paid_once_and_the_table_does_not_depend_on_how_often_it_is_viewed()
    {
        using var game = Rivals.Driven(EventKeys.BombDash).Drive("wait 4; back; wait 1").Kill();
        var dash = game.Contest(EventKeys.BombDash);
        Assert.True(game.Game.MyDB.IsUnlimited(RewardTypes.Unlimited_Life) && dash.HasDataKey);
        // Keeps the group as it was before the hour below, in order to work out the table from it
        // a second time.
        var stored = game.Game.SPrefs.GetString(DBKeys.BlastDataKey);
        // Fixes the names and the order of the stored fields, including the odd spelling of
        // "Avtar", because saved games already contain them. The pattern has no end anchor, so the
        // rivals that follow the player are not compared.
        Assert.Matches(
            """^{"StartDate":\d+,"CurrentUserID":"Guest","PlayTimeAtStartTime":\d+,"BaseTime":\d+,"eventGrpUsers":\[{"UserID":"Guest","""
            + "\"DisplayName\":\"\",\"Avtar\":1,\"Frame\":0,\"StartScore\":0,\"EventScore\":0,"
            + "\"Rank\":0,\"IsClaimed\":false,\"LevelTime\":0}", stored);
        // Twenty steps of three minutes make up one hour. Saving at each step would change the
        // result if rivals gained something extra whenever the table is stored.
        for (var look = 0; look < 20; look++)
        {
            game.Game.Calendar.Jump(TimeSpan.FromMinutes(3));
            dash.SaveDataKey();
        }

        // Row 0 is the player whatever the rank, so Skip(1) leaves the rivals. For a LevelTime of
        // 60 the bounds are 3600 / 60 * 3 = 180 and 3660 / 60 * 5 = 305.
        var watched = dash.Table!;
        // Rivals get three to five points for each level. They have played for the hour of the loop, and up to a minute before it.
        Assert.All(watched.Rows.Skip(1), bot => Assert.InRange(bot.Gain, 3600 / bot.LevelTime * 3, 3660 / bot.LevelTime * 5));
        game.Game.SPrefs.SetString(DBKeys.BlastDataKey, stored);
        // The group as it was stored before that hour leads to the same table.
        Assert.True(watched.LooksLike(dash.Table));

        // A table that can't be read is replaced, but the gift isn't paid again.
        foreach (var broken in new[] { "{", """{"StartDate":5,"eventGrpUsers":[null]}""" })
        {
            // The first text is not valid JSON. The second can be parsed but has null in place of
            // a user, so catching parser errors would not be enough.
            game.Game.SPrefs.SetString(DBKeys.BlastDataKey, broken);
            Assert.Empty(dash.ActivateEvent()!.Rewards);
        }
    }

    [Theory]
    [InlineData(EventKeys.ChefRace, "press Chef Race; press Start; wait 1", "1")]
    [InlineData(EventKeys.BombDash, "press Level", "01")]
    public void The_button_shows_the_place_and_pressing_a_rival_opens_a_notice_only_offline(string name, string steps, string place)
    {
        using var game = Rivals.Driven(name).Drive($"wait 4; home; {steps}");
        game.Contest(name).AddScore(1);
        // Row 2 is a rival, because the player has row 0. The name is read from the table since it
        // is not known beforehand.
        var press = $"wait 1; press Picture of {game.Contest(name).Table!.Rows[2].DisplayName}";
        game.Drive(press);
        // With a connection the press opens nothing, so the contest's own page is the one panel
        // left.
        Assert.Single(game.App.Ui.Panels);
        game.Game.Cloud.IsUnplugged = true;
        game.Drive($"wait 1; {press}");
        Assert.IsType<InternetConnectionPopUpUI>(game.App.Ui.Panels[^1]);
        // The race writes the place as "1" and Bomb Dash as "01". The cases keep the two forms
        // apart.
        Assert.Equal(place, game.Events.Shown.First(one => one.Rules.EventName == name).State?.Mark);
    }

    [Theory]
    [InlineData(EventKeys.BombDash)]
    [InlineData(EventKeys.SpringMasters)]
    [InlineData(EventKeys.ChefLeague)]
    public void A_late_player_with_one_point_comes_last_and_no_score_changes_after_the_end(string name)
    {
        using var game = Rivals.Driven(name);
        var contest = game.Contest(name);
        // Moves the clock to ten minutes before the end, whatever the length of the contest. The
        // player then has little time, while the rivals' scores are already high.
        game.Game.Calendar.Jump(contest.EndsAt.LeftAt(game.Now) - TimeSpan.FromMinutes(10));
        contest.ActivateEvent();
        contest.AddScore(1);
        // Stops one millisecond before the end, the last moment at which the table still belongs
        // to the running period.
        game.Game.Calendar.Jump(TimeSpan.FromMinutes(10) - TimeSpan.FromMilliseconds(1));
        var finalTable = contest.Table!;
        Assert.Equal((true, finalTable.Rows.Count), (finalTable.IsTodaysData, finalTable.Player.Rank));

        game.Game.Calendar.Jump(TimeSpan.FromHours(3));
        // IsTodaysData is expected to change at the end, so it is set back before comparing.
        // Everything else that LooksLike compares must be as it was.
        Assert.True((contest.Table! with { IsTodaysData = true }).LooksLike(finalTable));
        Assert.False(contest.Table!.IsTodaysData);
        Assert.Empty(contest.PendingRewards);
    }

    [Theory]
    [InlineData(EventKeys.BombDash)]
    [InlineData(EventKeys.SpringMasters)]
    [InlineData(EventKeys.ChefLeague)]
    public void Rivals_win_no_more_levels_than_the_player_could_and_stop_when_none_are_left(string name)
    {
        using var game = Rivals.Driven(name);
        var contest = game.Contest(name);
        // Level 100 is the last, so levels 96 to 100 are left. At five points each, a rival can
        // gain 25 at most, even in two hours.
        game.Game.SPrefs.SetInt(DBKeys.Level, 96);
        contest.ActivateEvent();
        game.Game.Calendar.Jump(TimeSpan.FromHours(2));
        // Five levels are left, and each brings at most five points.
        Assert.All(contest.Table!.Rows.Skip(1), rival => Assert.InRange(rival.Gain, 1, 25));

        // Removes the first group, so that the second half of the test starts with new rivals at
        // level 60.
        contest.ClearDataKey();
        game.Game.SPrefs.SetInt(DBKeys.Level, 60);
        contest.ActivateEvent();
        contest.AddScore(30);
        game.Game.Calendar.Jump(TimeSpan.FromMinutes(6));
        // The player has now finished the last level and can gain no more. The rivals have to stop
        // too, or they would overtake a player who can't answer.
        game.Game.SPrefs.SetInt(DBKeys.Level, 101);
        game.Drive("home; wait 1");
        var finalTable = contest.Table!;
        Assert.Equal(1, finalTable.Player.Rank);
        // Five more hours must leave the table as it was, with the player still first.
        game.Game.Calendar.Jump(TimeSpan.FromHours(5));
        Assert.True(contest.Table!.LooksLike(finalTable));
    }

    [Theory]
    [InlineData(4, false)]
    [InlineData(5, true)]
    public void The_league_counts_earlier_stars_and_pays_from_five_on(int wins, bool isPaid)
    {
        using var game = Rivals.Driven(EventKeys.ChefLeague);
        var league = game.Contest(EventKeys.ChefLeague);
        // These levels are won before the league is joined. Their stars must count all the same,
        // since the case with five wins is paid.
        game.Report(wins);
        league.ActivateEvent();
        Assert.InRange(league.Table!.Rows.Count, 15, 19);
        var stored = game.Game.SPrefs.GetString(DBKeys.StarLeagueDataKey);

        // Makes the player first: the rivals win no levels, and none has more stars than the player.
        var withIdleRivals = Regex.Replace(stored, "\"LevelTime\":\\d+", "\"LevelTime\":0");
        // A rival with 5 stars would be ahead of a player with 4, so those are lowered to the
        // player's number. With five wins the text stays the same. Rivals may then be level with
        // the player, who still has to come first.
        var withPlayerFirst = withIdleRivals.Replace("\"KeyScore\":5", $"\"KeyScore\":{wins}");
        game.Game.SPrefs.SetString(DBKeys.StarLeagueDataKey, withPlayerFirst);
        game.Events.EndNow(EventKeys.ChefLeague);
        // The player is first in both cases, so the missing reward for four wins is due to the
        // number of stars and not to the rank.
        Assert.Equal((1, isPaid), (league.Table!.Player.Rank, league.CollectEventRewards() is not null));
    }
}
