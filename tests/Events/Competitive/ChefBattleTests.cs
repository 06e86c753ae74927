/*
 * Plays duels against a simulated rival in a whole running game. Most steps go through DrivenGame
 * as short scripts of presses and waits, while scores, clocks and stored records are set directly
 * where playing would take too long. A duel lives in the controller and under its data key, and a
 * signed-in player also has a match in the cloud record; the tests check that both end with one
 * result and one payment. Kill and Quit restart the game, so the event must be fetched again
 * through Battle afterwards.
 */
using System.Numerics;
using Dornapel.Game;
using Dornapel.Game.App;
using Dornapel.Game.Events.Competitive;
using Dornapel.Game.Events.Framework;
using Dornapel.Game.PlayerData;
using Dornapel.Game.Social.Data;
using Dornapel.Platform.Input;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Time;

namespace Dornapel.Tests.Events.Competitive;

public class ChefBattleTests
{
    [Theory]
    [InlineData(ShortcutOpenCommand.NONE)]
    [InlineData(ShortcutOpenCommand.DAILY_OFFER)]
    public void A_duel_that_ends_while_the_player_is_at_home_shows_its_result_even_after_a_shortcut(ShortcutOpenCommand shortcut)
    {
        // The duel is started in code below, so no panel of the event has to be open when it ends.
        using var game = new DrivenGame { Level = 46, Now = GameOptions.FirstDayOfTests }.Drive("home");
        Assert.True(game.App.Find<ChefBattleFeature>()!.Event.Controller.ActivateLightningClash());
        game.App.Shortcuts.CheckForUserShortcutInputCommandWhileAppInBackground(shortcut);
        // A duel lasts half an hour, so 31 minutes are enough to end it. The text "duel!" occurs
        // in the messages for a win and for a loss, and either will do here.
        game.Drive("wait 4; home; skip 31m; wait 10").Expect(look => look.Texts.Any(text => text.Contains("duel!")));
    }

    [Theory]
    [InlineData(6, 1000, "You won the duel!")]
    [InlineData(5, 0, "You lost the duel!")]
    public void Six_to_five_wins_and_five_to_five_loses_even_after_the_period(int wins, int pay, string result)
    {
        using var game = Rivals.Driven(EventKeys.ChefBattle).Drive("home; press Chef Battle; press Start Free!; wait 3; home");
        // The rival wins a level every 310 seconds: five in the half hour of a duel.
        var duel = game.Events.Store.Read<LightningClashUsersClass>(DBKeys.LightningClashDataKey)!;
        // The rival's pace is changed in the stored duel. 1800 seconds divided by 310 gives 5.8,
        // so the rival finishes five levels and a sixth is still under way at the end.
        duel.OpponentUser.LevelTime = 310;
        game.Events.Store.Write(DBKeys.LightningClashDataKey, duel);
        game.Report(wins);

        // Two days would be time for 557 wins at the rival's pace. The score of 5 expected below
        // shows that the rival stops counting when the duel ends.
        game.Kill(away: TimeSpan.FromDays(2));
        var coins = game.Coins;
        game.Drive("press Tap to claim").WaitUntil(() => game.Look.Texts.Contains(result));
        // The duel must still be stored while its result is on the screen. It is removed only
        // after the player has closed the panel, as the last check shows.
        Assert.Equal((wins, 5), (Battle(game).Controller.Duel!.CurrentScore, Battle(game).Controller.Duel!.OppponentScore));
        game.Drive("wait 1; back").Kill().Drive("home");
        Assert.Equal((coins + pay, null), (game.Coins, Battle(game).Controller.Duel));
    }

    [Fact]
    public void A_won_duel_that_comes_back_with_another_devices_save_is_not_paid_again()
    {
        using var game = Rivals.Driven(EventKeys.ChefBattle).Drive("home");
        Assert.True(Battle(game).Controller.ActivateLightningClash());
        // Puts the player far ahead of the rival, so that the duel is surely won when it ends.
        Battle(game).Controller.IncreaseScore(99);
        var coins = game.Coins;
        var keys = new[] { DBKeys.LightningClashDataKey, Vexo_ChefBattleController._30MinTimer };
        // Takes a copy of the duel and its timer before the prize is collected. Both keys are
        // needed, since the duel and its end are stored apart.
        var savedDuel = Array.ConvertAll(keys, key => game.Game.SPrefs.GetString(key));
        game.Quit(TimeSpan.FromHours(1));
        var prize = Battle(game).OnRewardCollect();
        Assert.NotNull(prize);

        // Puts back the state from before the payment, as a save from another device would. The
        // restart that follows makes the game read it.
        foreach (var (key, text) in keys.Zip(savedDuel)) game.Game.SPrefs.SetString(key, text);
        game.Kill();

        Assert.Null(Battle(game).Controller.Duel);
        // The prize of 1000 was paid by OnRewardCollect. A second payment would make it 2000.
        Assert.Equal(coins + 1000, game.Coins);
    }

    [Fact]
    public void The_first_start_of_a_period_is_free_and_a_level_begun_in_time_counts()
    {
        using var game = Rivals.Driven(EventKeys.ChefBattle).Drive("home");
        var duel = Battle(game).Controller;
        var coins = game.Coins;
        Assert.True(duel.ActivateLightningClash());
        // No other duel can start while this one is running.
        Assert.False(duel.ActivateLightningClash());
        // The first of these two levels begins before the end of the duel, and the second after it.
        game.Drive("wait 2").Report(1, duringLevel: _ => game.Game.Calendar.Jump(TimeSpan.FromMinutes(31)));
        // This level begins after the duel's end and must not count, so the score below is 1 and
        // not 2.
        game.Report(1);
        Assert.Equal((1, coins), (duel.Duel!.CurrentScore, game.Coins));

        // "Start 500" opens where "Play again" was. A further press at the same place must not buy a start.
        var input = game.App.Ui.Input;
        // Follows the touches to learn where the script presses "Play Again", because the further
        // tap has to hit exactly that place.
        var place = default(Vector2);
        input.Touched += pressed => place = pressed;
        game.Drive("wait 2; press Play Again");
        // Sends the tap straight to the input, with no wait after the first press, as a quick
        // double tap would.
        foreach (var phase in (PointerPhase[])[PointerPhase.Down, PointerPhase.Up]) input.Take(new Pointer(phase, place));
        Assert.Equal(coins, game.Coins);
        game.Drive("press Start 500; wait 3");
        Assert.Equal((EventState.Running, coins - 500), (duel.eventState, game.Coins));
        // Turning the clock back loses the duel.
        game.Game.Calendar.Jump(TimeSpan.FromMinutes(-10));
        Assert.Equal(EventState.Loss, duel.eventState);
    }

    [Fact]
    public void After_the_last_level_a_lost_duel_leads_to_no_other()
    {
        using var game = Rivals.Driven(EventKeys.ChefBattle).Drive("home; press Chef Battle; press Start Free!; wait 3; home");
        // Level 100 is the last, so 101 means that no level is left to play for another duel.
        game.App.Levels.Score.SetLevelCheat(101);
        game.Drive("skip 31m; wait 3; press Continue; wait 2");
        // An empty list shows that Continue closed the result and that no offer of a new duel
        // followed.
        Assert.Empty(game.App.Ui.Panels);
    }

    [Fact]
    public void A_level_starts_even_if_the_versus_panel_never_closes()
    {
        using var game = Rivals.Driven(EventKeys.ChefBattle)
            .Drive("home; press Chef Battle; press Start Free!; wait 3; press Play; wait 1; press Play");
        game.WaitUntil(() => game.Look.Open.Contains("Versus"));
        // The press restarts the panel's animation on a clock that never advances.
        game.App.Ui.Panels[^1].Clock = new Clock();
        game.App.Ui.Panels[^1].Children.OfType<TouchAreaDetector>().Single().Press();
        // The panel is still open after four seconds, which proves that its clock stands still.
        // The win after four more shows that the level began without waiting for it.
        game.Drive("wait 4").Expect(look => look.Open.Contains("Versus")).Drive("wait 4; win");
        Assert.Equal(1, Battle(game).Controller.Duel!.CurrentScore);
    }

    [Fact]
    public void A_signed_in_player_has_a_record_for_each_period_and_is_guided_to_the_first_duel()
    {
        using var game = Rivals.Driven(EventKeys.ChefBattle, hasAccount: true).Drive("home");
        game.Drive("press Team; press Sign in; wait 1; press Sign in; press OK; wait 1");
        var cloud = Battle(game).CloudRecord;
        // The record is filled some time after signing in, so the test waits for its state before
        // using it.
        game.WaitUntil(() => cloud.lightningClashEventMatchState == LightningClashEventMatchState.READY_TO_START_MATCH);
        // The figures have three lengths: 15, 20 and 30 minutes. The last applies only from the fourth match on.
        Assert.Equal([15, 20, 20, 30, 30], Enumerable.Range(1, 5).Select(number =>
        {
            // Changes the record itself and not a copy. The index stays at 5 after the loop, so
            // the match below lasts 30 minutes.
            cloud.SetMatchIndex(number);
            return cloud.GetMatchDurationInMinutes;
        }));

        var match = cloud.LightningClashPrefsPlayerPrefs!;
        // Ten minutes have passed since this start. Together with the 20 that AddMinutes adds
        // later, they make up the full 30 minutes of the match.
        match.MatchStartDate = game.Game.Calendar.Now.AddMinutes(-10).Ticks;
        match.botScoreIncreasePerMinute = 1;
        // The changed match takes effect when it is written back as text, which is the form the
        // player's record holds.
        game.App.Find<ChefBattleFeature>()!.Community.Me.LightningClashPrefsDatastring = match.ConvertToJson();
        Battle(game).AddMyScore(3);
        // In each minute, this rival scores up to 40 percent less than its pace.
        Assert.InRange(cloud.lightningClashBot!.GetScore(minutes: 10), 6, 10);
        // Moves the start of the match into the past, so that its 30 minutes are over.
        cloud.AddMinutes(20);
        Assert.Equal((LightningClashEventMatchState.MATCH_COMPLETED, 3),
            (cloud.lightningClashEventMatchState, cloud.LightningClashPrefsPlayerPrefs!.TotalScore));

        game.Drive("wait 1").Quit(away: TimeSpan.FromDays(7));
        // After a week a new period is running. Its record must start with no matches played, or
        // the durations would continue from the old count.
        game.WaitUntil(() => Battle(game).CloudRecord.LightningClashPrefsPlayerPrefs is { StartedMatchNumber: 0 });
        game.Drive("press Tap to claim").WaitUntil(() => game.Look.Open.Contains("Lesson"));
        // Enter presses the button that starts the duel.
        game.Drive("press Events; wait 1.5; press Chef Battle; wait 1.5; key Enter; wait 3");
        Assert.Equal(EventState.Running, Battle(game).Controller.eventState);
    }

    [Theory]
    // A match that is only in the cloud record is shown as lost.
    [InlineData(false, "You lost the duel!", 0)]
    [InlineData(true, "You won the duel!", 1000)]
    public void The_open_panel_shows_the_result_when_the_match_in_the_cloud_record_ends(bool hasDuel, string result, int pay)
    {
        using var game = Rivals.Driven(EventKeys.ChefBattle).Drive("home");
        if (hasDuel) Battle(game).Controller.ActivateLightningClash();
        // Has an effect only if a duel is running. Without one the points go nowhere, which is why
        // the first case ends as a loss.
        Battle(game).Controller.IncreaseScore(9);
        game.App.Find<ChefBattleFeature>()!.Community.Me.LightningClashPrefsDatastring =
            new Vexo_ChefBattleClasses { MatchStartDate = game.Game.Calendar.Now.Ticks, StartedMatchNumber = 1 }.ConvertToJson();
        var coins = game.Coins;
        // The match lasts 15 minutes.
        game.Drive("press Chef Battle; wait 2; skip 14m; wait 2").Expect(look => !look.Texts.Contains(result));
        // Just over 14 of the 15 minutes had passed at the check above. One more minute crosses
        // the end while the panel stays open.
        game.Drive("skip 1m; wait 3").Expect(look => look.Texts.Contains(result)).Drive("home");
        Assert.Equal((coins + pay, null), (game.Coins, Battle(game).Controller.Duel));
    }

    [Fact]
    public void The_button_stays_after_the_period_if_a_readable_group_is_stored()
    {
        using var game = Rivals.Driven(EventKeys.ChefBattle).Drive("home");
        var store = game.Events.Store;
        var feature = game.App.Find<ChefBattleFeature>()!;
        // The group has this one player, whose score of 6 is the mark by which the test recognises
        // the record later.
        var player = new EventGrpUser("7", ReachLevel: 46, StartLvl: 40, LvlGrp: 1, Score: 6, Rank: 1, LevelTime: 0);
        store.SetRecord(EventKeys.ChefBattle, new[] { player });
        store.SetClaimedValue(EventKeys.ChefBattle, claim: 0, value: 1);
        // Only claims of earlier periods count.
        Assert.False(Battle(game).CheckIsClaimedReward);
        game.Drive("skip 2d; wait 2; press Chef Battle; press Finished");
        Assert.True(Battle(game) is { CheckIsClaimedReward: true, Controller.Duel: null } && feature.Shown.IsEventAvailable);
        Assert.Equal(6, Battle(game).GetRecord()!.Single().Score);

        // A text in place of a group can't be read. GetRecord then returns null instead of
        // throwing, and the button goes away with it.
        store.SetRecord(EventKeys.ChefBattle, "no group");
        Assert.Null(Battle(game).GetRecord());
        Assert.False(feature.Shown.IsEventAvailable);
    }

    [Fact]
    public void Points_typed_by_a_tester_need_a_duel_and_open_its_panel()
    {
        using var game = Rivals.Driven(EventKeys.ChefBattle).Drive("home");
        var field = game.App.Sockets.TesterFields.All.Single(one => one.Name == ChefBattleFeature.ButtonName);
        // Run returns null when it refuses the input, which it does here because no duel is
        // running.
        var isRefused = field.Run(13) is null;
        Assert.True(isRefused);
        Battle(game).Controller.ActivateLightningClash();
        field.Run(13);
        // The panel must show 13 and not 26, so the refused points were not kept for the later
        // duel.
        Assert.True(game.Drive("wait 1").App.Ui.Panels is [Vexo_ChefBattle_PlayerAreaPopup { CurrentProfileParent.Points.Text: "13" }]);
    }

    /// <summary>
    /// Looks the event up in the current app on each call. Don't keep the result across Kill or
    /// Quit.
    /// </summary>
    private static Vexo_ChefBattleEvent Battle(DrivenGame game) => game.App.Find<ChefBattleFeature>()!.Event;
}
