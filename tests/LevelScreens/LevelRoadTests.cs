using Dornapel.Game;
using Dornapel.Game.App;
using Dornapel.Game.Board;
using Dornapel.Game.Engine;
using Dornapel.Game.Foundation;
using Dornapel.Game.LevelScreens;
using Dornapel.Game.Play;
using Dornapel.Game.PlayerData;
using Dornapel.Game.UI;
using Dornapel.Platform.Clips;
using Dornapel.Platform.Time;
using Dornapel.Game.Economy;

namespace Dornapel.Tests.LevelScreens;

/// <summary>Goes through whole levels with nothing but presses, and pulls the plug on the way.</summary>
public sealed class LevelRoadTests
{
    private const string Enter = "home; press Level; press Play";
    private const string GiveUp = "press Close; press Give up";

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_new_player_wins_runs_out_of_lives_waits_buys_moves_and_quits(bool isKilled)
    {
        using var game = NewGame();
        game.Drive("win");
        var (coins, stars) = (game.Look.Coins, game.Look.Stars);
        Assert.True(coins >= 530 && stars > 0);
        After("press Continue", lives: 5, streak: 1, tries: 0);

        for (var lost = 1; lost <= 5; lost++) After($"{Enter}; lose; {GiveUp}", lives: 5 - lost, streak: 0, tries: lost);
        game.Drive(Enter).Expect(look => look.Open.SequenceEqual(new[] { nameof(MainHeartPanel) }));
        After("skip 30m", lives: 1, streak: 0, tries: 5);

        game.Drive($"{Enter}; lose; press Play on; wait 1; lose; press Play on; wait 1");
        Assert.Equal(5, game.App.Scene.Play!.Moves.GetRemainingMoves);
        coins -= 200 + 300;
        After($"lose; {GiveUp}", lives: 0, streak: 0, tries: 6);
        Assert.Equal(8, game.Game.MyDB.GetIntData(DBKeys.LevelNumberOfFails));

        game.Drive($"skip 1h; {Enter}");
        After("home", lives: 1, streak: 0, tries: 7);

        void After(string steps, int lives, int streak, int tries)
        {
            game.Drive(steps);
            if (isKilled) game.Kill();
            var (look, router) = (game.Look, game.App.InGameEventsHandler);
            Assert.Equal(
                (2, coins, stars, lives, streak, tries),
                (look.Level, look.Coins, look.Stars, look.Lives, router.CurrentWinStreak, router.TotalTryToCompleteLevel));
        }
    }

    [Fact]
    public void A_loss_leads_to_another_try_with_the_first_price_and_an_offer_of_moves()
    {
        using var game = NewGame(level: 12, app => app.Ui.Ads = new InstantAds());
        game.Drive($"{Enter}; lose; press Play on; wait 1; lose; back").Expect(look => look.Texts.Contains("You will lose a life"));
        game.Drive("back; press Try again").WaitUntil(() => game.App.Ui.Panels is [LevelStartExtraMovePopup]).Drive("press Watch");

        var play = game.App.Scene.Play!;
        Assert.Equal((play.Moves.GetInitialMoves + 3, 200, 3), (play.Moves.GetRemainingMoves, play.Offers.Current!.coinAmount, game.Look.Lives));
    }

    [Fact]
    public void Rewards_that_come_in_turn_for_an_advertisement_begin_again_after_the_last()
    {
        using var game = NewGame(level: 12, app => app.Ui.Ads = new InstantAds());
        game.Data["level-road.json"] = """{ "randomBoosters": [], "match3BoosterTypes": [], "watchRewards": { "Coin": 7, "Star": 1 } }""";
        foreach (var stock in new[] { (507, 0), (507, 1), (514, 1) })
        {
            game.Drive("home; press Level; press Watch").WaitUntil(() => game.App.Scene.Play is not null);
            Assert.Equal(stock, (game.Look.Coins, game.Look.Stars));
        }
    }

    [Theory]
    [InlineData("press Skip")]
    [InlineData("press TapBreaker; press Buy; wait 3; press TapBreaker")]
    public void A_booster_s_lesson_waits_for_who_has_none_until_he_gets_one_or_skips(string steps)
    {
        using var game = NewGame(level: 10);
        game.Drive("home").Game.MyDB.SaveRewardData(RewardTypes.TapBreaker, 0);
        game.Drive("press Level; press Play").WaitUntil(() => game.App.Scene.Play?.Lesson.Shown is { Booster: not 0, Target: null }, 30);
        game.Drive($"{steps}; wait 1");
        Assert.True(game.App.Scene.Play!.Lesson.Shown is null or { Target: not null });
        game.Drive("win");
    }

    [Fact]
    public void A_refused_press_does_not_make_the_guard_wait_longer()
    {
        var clock = new Clocks().Real;
        var guard = new ImmidiateClickDetect(clock);
        Assert.Equal([false, true, false], new[] { 0, 0.4, 0.7 }.Select(seconds =>
        {
            clock.Advance(seconds);
            return guard.IsImmidiateClick(1);
        }));
    }

    [Fact]
    public void The_level_stands_still_while_the_player_is_asked_whether_to_leave()
    {
        using var game = Playing(NewGame(level: 12));
        game.Drive("press Settings; press Leave");
        var now = game.Game.Clocks.Game.Now;
        game.Drive("wait 1");
        Assert.Equal(now, game.Game.Clocks.Game.Now);

        game.Drive("press Leave; press Close; wait 2").Expect(look => look.Scene == MyScenes.LevelScene && look.Lives == 4);
        Assert.NotEqual(now, game.Game.Clocks.Game.Now);
    }

    [Fact]
    public void Who_leaves_the_first_level_again_and_again_can_still_play_it()
    {
        using var game = NewGame();
        for (var i = 0; i < 7; i++) game.App.Levels.Enter()!.Dispose();
        Assert.Equal(1, game.Game.MyDB.GetRewardData(RewardTypes.Life));
    }

    [Fact]
    public void A_win_is_booked_in_order_before_its_fireworks_and_a_failing_listener_costs_only_itself()
    {
        List<string> heard = [];
        using var game = NewGame(level: 12, app =>
        {
            var (db, listeners) = (app.Game.MyDB, app.Sockets.LevelListeners);
            foreach (var order in (int[])[LevelListenerOrder.RunningEvents, LevelListenerOrder.DailyQuests, 0])
                listeners.Add(new Ear(_ => heard.Add(StreakAndKeys())), order);
            listeners.Add(new Ear(_ =>
            {
                db.Grant(RewardTypes.Coin, 1000);
                throw new InvalidOperationException("Burnt");
            }));
            listeners.Add(new Ear(outcome => db.SETDATA("Booked", db.GetIntData("Booked") + outcome.Level)), LevelListenerOrder.Last);

            string StreakAndKeys() => $"{db.GetIntData(DBKeys.CurrentWinStreak)}{db.GetIntData(DBKeys.SeasonPassCollectedKeyCount)}";
        });
        game.ExpectedErrors.Add("listener Ear failed");
        MeetGoals(Playing(game));

        game.Kill().Drive("home").Expect(look => look.Level == 13 && look.Coins == 530 && look.Lives == 5);
        Assert.Equal(["00", "10", "11"], heard);
        Assert.Equal((12, 1), (game.Game.MyDB.GetIntData("Booked"), game.App.Find<WinStreakFeature>()!.Streak.GetWinStreak));
    }

    [Fact]
    public void A_tally_keeps_all_that_a_won_level_destroyed_and_nothing_of_a_lost_one()
    {
        var (kept, destroyed) = (0, 0);
        var tally = new LevelTally(points => kept += points);
        using var game = NewGame(level: 12, app =>
        {
            app.Sockets.LevelListeners.Add(tally);
            app.Sockets.LevelListeners.Add(new Ear(dropped: () => tally.IncreaseScore()));
            app.Sockets.LevelStakes.Add(() => new("drops/BlueColor", tally.ScoreAmount));
        });
        game.Drive($"{Enter}; lose; press Close").Expect(look => look.Texts.Contains($"+{tally.ScoreAmount}")).Drive("home");
        Assert.Equal((0, 0), (kept, tally.ScoreAmount));

        var events = Playing(game).App.Scene.Play!.Level.Events;
        events.BoardItemDestroyed += _ => destroyed++;
        events.PowerUpUsed += use => destroyed += use.IsCombo ? 2 : use.SwapType == SwapType.Candy_Rocket ? 0 : 1;
        game.Drive("win");
        Assert.Equal(destroyed, kept);
        Assert.Equal(1, game.App.InGameEventsHandler.PlayInfo.LevelWinStreak);
    }

    [Fact]
    public void A_streak_goes_on_with_wins_and_ends_when_the_game_is_closed_in_a_level()
    {
        using var game = NewGame(level: 12);
        game.Game.MyDB.SETDATA(DBKeys.levelWinStreakCount, 4);
        MeetGoals(Playing(game));
        game.Drive("win; press Share").Expect(look => look.Texts.Contains("5 wins in a row"));
        Assert.True(File.Exists(Path.Combine(game.Folder, WinStreakBox.PictureFile)));

        var streak = game.Drive($"{Enter}; wait 2").Kill().App.Find<WinStreakFeature>()!.Streak;
        Assert.Equal((0, 5, 4), (streak.GetWinStreak, streak.Best, game.Look.Lives));
    }

    [Theory]
    [InlineData("wait 4")]
    [InlineData("lose")]
    [InlineData("lose; press Close")]
    public void A_level_in_which_the_game_is_closed_counts_as_left_once(string steps)
    {
        using var game = NewGame(level: 12);
        game.Game.MyDB.SETDATA(DBKeys.CurrentWinStreak, 7);
        game.Drive($"{Enter}; {steps}").Kill().Drive("home").Kill().Drive("home");

        var router = game.App.InGameEventsHandler;
        Assert.Equal((0, 1, 4), (router.CurrentWinStreak, router.TotalTryToCompleteLevel, game.Look.Lives));
    }

    [Fact]
    public void A_booster_can_be_taken_into_the_second_level_and_comes_after_its_lesson()
    {
        using var game = NewGame(level: 2);
        game.Drive("home; press Level; press MagicBowl; press Play; win");
        Assert.Equal(2, game.Game.MyDB.GetRewardData(RewardTypes.MagicBowl));
    }

    [Theory]
    [InlineData(9, false)]
    [InlineData(10, true)]
    public void A_robot_takes_ten_offers_for_nothing_and_then_moves_on(int taken, bool movesOn)
    {
        var robot = new Robot { ExtraChanceTakenCounter = taken };
        using var game = Playing(NewGame(level: 12, app => app.Find<LevelRoadFeature>()!.Road.AutoPlay = robot));
        var play = game.App.Scene.Play!;
        play.Moves.SetMoveLimit(1);
        play.Moves.TriggerMove();
        game.Drive("wait 5");

        Assert.Equal((10, movesOn, movesOn ? 0 : 5, 500), (robot.ExtraChanceTakenCounter, robot.HasMovedOn, play.Moves.GetRemainingMoves, game.Look.Coins));
    }

    [Fact]
    public void Who_wants_to_sign_in_after_a_loss_is_asked_at_home()
    {
        using var game = new DrivenGame { Level = 2 };
        game.Drive($"{Enter}; lose; {GiveUp}; press Sign in; wait 3");
        game.Expect(look => look.Scene == MyScenes.LevelScene && look.Open.Contains("SignIn"));
    }

    [Fact]
    public void A_booster_that_a_tester_has_marked_glitters_when_it_is_unlocked()
    {
        using var game = NewGame(level: 12, app => new BoosterUnlockEffect(app).TestKey());
        var prefs = Playing(game).Drive("wait 2").Game.SPrefs;
        Assert.Equal((2, 1), (prefs.GetInt("TapBreaker_UnlockedEffect"), prefs.GetInt("GasBurst_UnlockedEffect")));
    }

    [Fact]
    public void An_intro_that_never_ends_is_cut_off_and_the_streak_and_unlimited_boosters_come_for_nothing()
    {
        Life? intro = null;
        using var game = NewGame(level: 12, app =>
        {
            app.Sockets.LevelIntros.Add((life, _) => intro = life);
            app.Sockets.BoosterStreaks.Add(new(() => 2));
            app.Game.MyDB.Grant(RewardTypes.Unlimited_MagicBowl, 30);
        });
        var play = Playing(game).App.Scene.Play!;
        play.Moves.MakeFirstMoveActions();

        Assert.True(intro!.HasEnded);
        Assert.Equal(
            [DropItemType.Bomb, DropItemType.RocketHorizontal, DropItemType.MultiColorBooster],
            play.Level.Board.Where(square => square.HasFreePowerBoost).Select(square => square.Drop!.Type).Order());
        Assert.Equal((3, 1), (game.Game.MyDB.GetRewardData(RewardTypes.MagicBowl), game.App.InGameEventsHandler.PlayInfo.BombCreated));
    }

    [Fact]
    public void An_empty_booster_comes_once_for_an_advertisement_and_then_for_coins()
    {
        using var game = NewGame(level: 12, app => app.Ui.Ads = new InstantAds());
        var db = game.Drive("home").Game.MyDB;
        db.SaveRewardData(RewardTypes.TapBreaker, 0);
        Playing(game).Drive("press TapBreaker");
        Assert.True(db.Spend(RewardTypes.TapBreaker, 1));

        game.Drive("press TapBreaker; press Buy; wait 4").Expect(look => look.Coins == 100 && !look.Open.Any());
        Assert.Equal(3, db.GetRewardData(RewardTypes.TapBreaker));
    }

    [Fact]
    public void Above_the_last_level_that_the_settings_name_more_are_coming()
    {
        using var game = NewGame(level: 12);
        game.Data["settings.json"] = """{ "MaxLevel": 11 }""";
        game.Drive("home").Expect(look => !look.Texts.Contains("Level 12")).Drive("press Level");
        Assert.IsType<ComingSoonLevelPopup>(Assert.Single(game.App.Ui.Panels));
    }

    [Fact]
    public void The_baker_worries_through_a_great_move_until_new_moves_come()
    {
        using var game = Playing(NewGame(level: 12));
        var (play, chef) = (game.App.Scene.Play!, game.App.Ui.SceneLayer.Children.OfType<PlayScreen>().Single().Chef);
        List<string> seen = [];
        Then(() => play.Level.Events.RaisePowerUpCreated(DropItemType.Bomb));
        Then(() => play.Moves.SetMoveLimit(1));
        Then(() => play.Level.Events.RaisePowerUpCreated(DropItemType.Bomb));
        Then(() => play.State.AddMoves(3));
        Assert.Equal(["Excellent", "Sad", "Sad", "Idle"], seen);

        void Then(Action deed)
        {
            deed();
            seen.Add($"{chef.currentPlayAnimation}");
            game.Drive("wait 2");
        }
    }

    [Fact]
    public void The_empty_heart_bears_a_plus_and_the_life_that_comes_back_is_heard()
    {
        using var game = NewGame(level: 12).Drive("home");
        List<string> heard = [];
        game.App.Audio.Played += heard.Add;
        game.Game.HeartRefillTimer.SetLifeAmount(0);
        Assert.NotNull(game.Drive("wait 1").App.Home.Find("More lives"));
        Assert.Null(game.Drive("skip 30m; wait 1").App.Home.Find("More lives"));
        Assert.Single(heard, nameof(AudioName.UiHeartCollect));
    }

    [Theory]
    [InlineData("true", true)]
    [InlineData("false", false)]
    public void The_designers_say_whether_a_level_presents_what_is_new(string wanted, bool isShown)
    {
        using var game = NewGame(level: 11);
        game.Data["level-road.json"] = $$"""{ "randomBoosters": [], "match3BoosterTypes": [], "canShowLevelCandyInfo": {{wanted}} }""";
        game.Drive($"{Enter}; wait 6").Expect(look => look.Open.Contains(nameof(CandyInfoPopup)) == isShown);
    }

    [Fact]
    public void A_win_is_forgotten_when_its_player_signs_out()
    {
        using var game = NewGame().Drive("win; press Continue; home");
        Assert.True(game.App.SceneController.isWonLastLevel);
        game.Game.Vexo_GameDelegates.RaiseOnLogout();
        Assert.False(game.App.SceneController.isWonLastLevel);
    }

    [Fact]
    public void Events_that_count_the_same_sweet_are_shown_as_one()
    {
        LossableEventData?[] stakes =
            [new("a", 5, DropItemType.BlueColor), new("b", 2), null, new("c", 4, DropItemType.BlueColor), new("d", 1), new("e", 0)];
        using var game = NewGame(level: 12, app => Array.ForEach(stakes, stake => app.Sockets.LevelStakes.Add(() => stake)));

        Assert.Equal(["a4", "b2", "d1"], game.App.GetEventProgressData().Select(entry => $"{entry.eventIcon}{entry.amount}"));
    }

    [Fact]
    public void The_last_life_is_refilled_from_the_level_s_panel_which_then_comes_back()
    {
        using var game = NewGame(level: 12, app => app.Game.HeartRefillTimer.SetLifeAmount(0));
        game.Drive($"{Enter}; press Refill; press Play; wait 2");
        game.Expect(look => look.Scene == MyScenes.Match3Scene && look.Lives == 4 && look.Coins == 200);
    }

    [Fact]
    public void Moves_that_the_player_can_t_pay_lead_to_the_shop_and_wait_behind_it()
    {
        using var game = NewGame(level: 12, app =>
        {
            app.Game.MyDB.SaveRewardData(RewardTypes.Coin, 199);
            app.Doors.Lead(Door.Shop, _ => app.Game.MyDB.Grant(RewardTypes.Coin, 1));
        });
        game.Drive($"{Enter}; lose; press Play on; wait 1").Expect(look => look.Coins == 200 && look.Open.Contains(nameof(OutOfMovePopUp)));
        game.Drive("press Play on; wait 1").Expect(look => look.Coins == 0 && !look.Open.Any());
    }

    [Fact]
    public void The_pack_brings_its_moves_after_its_cart_and_leaves_the_price_as_it_is()
    {
        using var game = NewGame(level: 12);
        var play = game.Drive($"{Enter}; lose; press Get").App.Scene.Play!;
        game.WaitUntil(() => play.State.Step == PlayStep.Playing, seconds: 20);

        Assert.Equal((10, 800, 200), (play.Moves.GetRemainingMoves, game.Look.Coins, play.Offers.Current!.coinAmount));
    }

    [Fact]
    public void Under_the_panel_stands_only_the_first_strip_that_has_something_to_show()
    {
        using var game = NewGame(level: 12, app =>
        {
            app.Sockets.LevelStrips.Add(_ => app.Ui.Heading("Battle"), LevelStripOrder.ChefBattle);
            app.Sockets.LevelStrips.Add(_ => app.Ui.Heading("Race"), LevelStripOrder.ChefRace);
            app.Sockets.LevelStrips.Add(_ => null, LevelStripOrder.SignIn);
            app.Sockets.LevelInserts.Add(_ => app.Ui.Heading("Friends"));
        });
        game.Drive("home; press Level").Expect(look => look.Texts.Contains("Race") && !look.Texts.Contains("Battle"));
        Assert.Contains("Friends", game.Look.Texts);
    }

    [Theory]
    [InlineData("win; press Continue")]
    [InlineData($"lose; {GiveUp}")]
    public void The_editor_s_level_costs_and_pays_nothing_and_leads_back_to_the_editor(string steps)
    {
        using var game = NewGame(level: 12, app => app.SceneController.Register(MyScenes.Editor, () => new(new())));
        var app = game.Drive("home").App;
        app.Levels.editorLevel = app.Levels.GetLevelData(7);
        app.SceneController.Load(MyScenes.Match3Scene);

        game.Drive($"{steps}; wait 2").Expect(look => look is { Scene: MyScenes.Editor, Level: 12, Coins: 500, Lives: 5 });
        Assert.Equal((0, 0), (app.InGameEventsHandler.CurrentWinStreak, app.InGameEventsHandler.TotalTryToCompleteLevel));
    }

    [Theory]
    [InlineData(DropItemType.RocketVertical, DropItemType.None, SwapType.Candy_Rocket)]
    [InlineData(DropItemType.Bomb, DropItemType.RocketHorizontal, SwapType.Rocket_Bomb)]
    [InlineData(DropItemType.Bomb, DropItemType.MultiColorBooster, SwapType.Bomb_MultiColorBooster)]
    [InlineData(DropItemType.MultiColorBooster, DropItemType.Propeller, SwapType.Propeller_MultiColorBooster)]
    [InlineData(DropItemType.MultiColorBooster, DropItemType.MultiColorBooster, SwapType.MultiColorBooster_MultiColorBooster)]
    public void A_use_of_special_sweets_has_its_kind(DropItemType one, DropItemType other, SwapType swap) =>
        Assert.Equal(swap, new PowerUpUse(default, one, other).SwapType);

    /// <summary>The road and what it sells, with no other feature that pays or interrupts.</summary>
    private static DrivenGame NewGame(int level = 1, Action<GameApp>? plug = null) => new()
    {
        Level = level,
        Features = () => [new LivesFeature(), new BoosterOfferFeature(), new WinStreakFeature(), new LevelRoadFeature(), new Extra(plug)],
    };

    private static DrivenGame Playing(DrivenGame game) =>
        game.Drive(Enter).WaitUntil(() => game.App.Scene.Play?.State.Step == PlayStep.Playing, seconds: 30);

    private static void MeetGoals(DrivenGame game)
    {
        var play = game.App.Scene.Play!;
        foreach (var goal in play.Goals.Targets) play.Goals.AddToTargetItem(goal.Type, goal.Amount);
        game.WaitUntil(() => play.State.Step == PlayStep.GoalsMet);
    }

    private sealed class Robot : IAutoPlay
    {
        public int ExtraChanceTakenCounter { get; set; }

        public bool HasMovedOn { get; private set; }

        public void TakenExtraChance() => ExtraChanceTakenCounter++;

        public void MoveToNextLevel() => HasMovedOn = true;
    }

    private sealed class Extra(Action<GameApp>? plug) : IFeature
    {
        public void PlugInto(GameApp app) => plug?.Invoke(app);
    }

    private sealed class Ear(Action<LevelOutcome>? ended = null, Action? dropped = null) : ILevelListener
    {
        public void LevelEnded(LevelOutcome outcome) => ended?.Invoke(outcome);

        public void DropDestroyed(DropItemType drop) => dropped?.Invoke();
    }
}
