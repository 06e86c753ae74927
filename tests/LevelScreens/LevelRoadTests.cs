/*
 * Drives a whole game by text commands from home into a level and back, and checks what each way
 * of ending a try costs or pays in coins, stars, lives, streak and counted tries. NewGame builds
 * the game with a short list of features, and Playing enters the level and waits for the first
 * move. A try takes its life when it starts and a win gives it back, which explains the numbers of
 * lives expected here.
 */
using System.Runtime.CompilerServices;
using Dornapel.Game.App;
using Dornapel.Game.Board;
using Dornapel.Game.Foundation;
using Dornapel.Game.LevelScreens;
using Dornapel.Game.Play;
using Dornapel.Game.PlayerData;
using Dornapel.Game.UI;
using Dornapel.Platform.Time;
using Dornapel.Game.Economy;

namespace Dornapel.Tests.LevelScreens;

/// <summary>The way into a level, through it, and home again.</summary>
public sealed partial class LevelRoadTests
{
    /// <summary>
    /// Begins with "home", so it also works from inside a level, which is then left and counts as
    /// lost if it was still in play.
    /// </summary>
    private const string Enter = "home; press Level; press Play";
    /// <summary>
    /// Starts at the offer after the last move: Close leads to the question, and "Give up" answers
    /// it. It must stay a constant, because an InlineData argument is built from it.
    /// </summary>
    private const string GiveUp = "press Close; press Give up";

    /// <summary>
    /// Plays the same story with and without killing the game after each round. With the kills, the
    /// numbers have to come from storage and not from memory.
    /// </summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_new_players_coins_and_lives_are_right_after_each_win_and_loss(bool isKilled)
    {
        using var game = NewGame();
        game.Drive("win");
        var coins = game.Look.Coins;
        var stars = game.Look.Stars;
        // A new player has 500 coins, and a win pays at least 30.
        Assert.True(coins >= 500 + 30 && stars > 0);
        After("press Continue", lives: 5, streak: 1, tries: 0);

        for (var lost = 1; lost <= 5; lost++) After($"{Enter}; lose; {GiveUp}", lives: 5 - lost, streak: 0, tries: lost);
        // Without a life, Play opens the panel for hearts instead of the level. No try may be
        // counted for that, so the number stays at 5 in the next check.
        game.Drive(Enter).Expect(look => look.Open.SequenceEqual(new[] { nameof(MainHeartPanel) }));
        After("skip 30m", lives: 1, streak: 0, tries: 5);

        game.Drive($"{Enter}; lose; press Play on; wait 1; lose; press Play on; wait 1");
        Assert.Equal(5, game.App.Scene.Play!.Moves.GetRemainingMoves);
        // Playing on cost 200 coins the first time and 300 the second. After reads this variable
        // when it is called, so the change must come before the next call.
        coins -= 200 + 300;
        After($"lose; {GiveUp}", lives: 0, streak: 0, tries: 6);
        // The first five tries ran out of moves once each, the sixth three times.
        const int TimesOutOfMoves = 5 + 3;
        Assert.Equal(TimesOutOfMoves, game.Game.MyDB.GetIntData(DBKeys.LevelNumberOfFails));

        // An hour brings two lives, and leaving the level costs one.
        game.Drive($"skip 1h; {Enter}");
        After("home", lives: 1, streak: 0, tries: 7);

        void After(string steps, int lives, int streak, int tries)
        {
            game.Drive(steps);
            if (isKilled) game.Kill();
            var look = game.Look;
            var router = game.App.InGameEventsHandler;
            Assert.Equal((Level: 2, Coins: coins, Stars: stars, Lives: lives, CurrentWinStreak: streak, TotalTryToCompleteLevel: tries),
                (look.Level, look.Coins, look.Stars, look.Lives, router.CurrentWinStreak, router.TotalTryToCompleteLevel));
        }
    }

    /// <summary>
    /// The lives must stay at 0. The start took none, so the win has none to give back, and the
    /// game has to remember that although the timer is gone by then.
    /// </summary>
    [Fact]
    public void A_level_started_with_unlimited_lives_is_free_even_if_they_end_while_it_loads()
    {
        using var game = NewGame(level: 12).Drive("home");
        game.Game.HeartRefillTimer.SetLifeAmount(0);
        game.Game.Rewards.Grant([new(RewardTypes.Unlimited_Life, 1)]);
        // Deletes the timer as the home scene is left: after Play was allowed, and before the
        // level is there.
        game.App.SceneController.Leaving.Listen(_ => game.Game.SPrefs.DeleteKey(nameof(TimerKeys.UnlimitedPlayTimeTimer)));
        game.Drive("press Level; press Play; win; press Continue; home").Expect(look => look is { Level: 13, Lives: 0 });
    }

    /// <summary>
    /// The presses come at 0, 0.4 and 1.1 seconds. The last is 1.1 seconds after the accepted press
    /// but only 0.7 after the refused one, so it would be refused if a refusal started the gap
    /// anew.
    /// </summary>
    [Fact]
    public void A_refused_press_does_not_extend_the_wait()
    {
        var clock = new Clocks().Real;
        var guard = new ImmidiateClickDetect(clock);
        List<bool> refusals = [];
        foreach (var secondsSinceLastPress in (double[])[0, 0.4, 0.7])
        {
            clock.Advance(secondsSinceLastPress);
            refusals.Add(guard.IsImmidiateClick(nextClickGap: 1));
        }
        Assert.Equal([false, true, false], refusals);
    }

    [Fact]
    public void From_the_moment_when_closing_the_window_would_cost_a_life_the_game_asks_first()
    {
        // This level presents something new before the first move.
        using var game = NewGame(level: 11).Drive("home; press Level; press Play");
        var asked = 0;
        // Tries to close again and again on the way to the first move. As long as the game allows
        // it, all five lives must still be there; as soon as it doesn't, the question must be open
        // so that "Play on" can be pressed.
        while (game.App.Scene.Play is not { State.Step: PlayStep.Playing })
        {
            if (game.App.MayClose()) Assert.Equal(5, game.Look.Lives);
            else
            {
                game.Drive("press Play on");
                asked++;
            }
            game.Drive("wait 0.1; try Got it!");
        }
        Assert.InRange(asked, 3, 100);
        Assert.Empty(game.App.Ui.Panels);
    }

    /// <summary>
    /// Two attempts at once are both refused. "Play on" withdraws the question, so the next attempt
    /// asks anew, and only an attempt one second after that is accepted.
    /// </summary>
    [Theory]
    [InlineData("wait 1")]
    [InlineData("lose")]
    [InlineData("press Moves for an ad; wait 1")]
    public void Closing_the_window_in_a_level_shows_a_question_over_all_panels_and_a_second_attempt_closes_it(string steps)
    {
        using var game = Playing(new DrivenGame { Level = 12 });
        // With few moves left, the button "Moves for an ad" appears.
        game.App.Scene.Play!.Moves.SetMoveLimit(3);
        game.Drive($"wait 1; {steps}");
        // A double click on the window's cross counts as one request.
        Assert.False(game.App.MayClose());
        Assert.False(game.App.MayClose());
        game.Drive("press Play on");
        Assert.False(game.App.MayClose());
        game.Drive("wait 1");
        Assert.True(game.App.MayClose());

        var quits = 0;
        game.App.QuitWanted.Listen(() => quits++);
        game.Drive("press Leave");
        Assert.Equal((true, 1), (game.App.MayClose(), quits));
    }

    [Fact]
    public void Closing_the_window_in_a_lesson_asks_too()
    {
        using var game = NewGame(level: 1);
        game.Drive("wait 6");
        Assert.True(game.App.Scene.Play!.Lesson.IsAnyTutorialActive);
        Assert.False(game.App.MayClose());
        game.Drive("press Play on");
        Assert.True(game.App.Scene.Play!.Lesson.IsAnyTutorialActive);
    }

    [Fact]
    public void The_level_stands_still_while_the_player_is_asked_whether_to_leave()
    {
        using var game = Playing(NewGame(level: 12));
        game.Drive("press Settings; press Leave");
        // Read while the question is open. The game clock must not move during the wait, and must
        // run again once the question has been answered.
        var now = game.Game.Clocks.Game.Now;
        game.Drive("wait 1");
        Assert.Equal(now, game.Game.Clocks.Game.Now);

        game.Drive("press Leave; press Close; wait 2").Expect(look => look.Scene == MyScenes.LevelScene && look.Lives == 4);
        Assert.NotEqual(now, game.Game.Clocks.Game.Now);
    }

    [Fact]
    public void Leaving_a_bonus_level_costs_only_the_coins_that_have_flown_in()
    {
        using var game = NewGame(level: 21);
        game.Data["level-road.json"] = """{ "randomBoosters": [], "match3BoosterTypes": [], "canShowLevelCandyInfo": false }""";
        var goals = Playing(game).App.Scene.Play!.Goals;
        // Four coins fly in and 30 are due for the win, so the counter reads 34. That text may
        // appear only once, because the question must name just the 4 coins that would be lost.
        for (var coin = 0; coin < 4; coin++) goals.CreateCoinItemTween(new(4, 4), CoinGiverTypeEnum.Chest);

        // The counter above the board includes the 30 coins for the win.
        game.Drive("wait 3; press Settings; press Leave")
            .Expect(look => look.Texts.Count(text => text == "34") == 1 && look.Texts.Contains("4"));
    }

    [Fact]
    public void At_home_nothing_of_the_last_level_stays_in_memory()
    {
        using var game = NewGame(level: 12);
        var lastPlay = PlayAndLeave(game);
        game.Drive("wait 5");
        GC.Collect();
        GC.WaitForPendingFinalizers();
        GC.Collect();
        Assert.False(lastPlay.IsAlive);

        // Keeps the strong reference to the play out of the calling method. If this were inlined,
        // a temporary there could keep the play alive, and the check would fail without a leak.
        [MethodImpl(MethodImplOptions.NoInlining)]
        static WeakReference PlayAndLeave(DrivenGame game)
        {
            game.Drive(Enter);
            var play = new WeakReference(game.App.Scene.Play);
            game.Drive("home");
            return play;
        }
    }

    /// <summary>
    /// There are five lives and seven entries without a win: the first four take a life each, and
    /// the other three must leave the last one alone.
    /// </summary>
    [Fact]
    public void The_first_level_never_costs_the_last_life()
    {
        using var game = NewGame();
        for (var i = 0; i < 7; i++) game.App.Levels.Enter()!.Dispose();
        Assert.Equal(1, game.Game.MyDB.GetRewardData(RewardTypes.Life));
    }

    [Fact]
    public void The_sign_in_panel_chosen_after_a_loss_opens_at_home()
    {
        using var game = new DrivenGame { Level = 2 };
        game.Drive($"{Enter}; lose; {GiveUp}; press Sign in; wait 3");
        game.Expect(look => look.Scene == MyScenes.LevelScene && look.Open.Contains("SignIn"));
    }

    [Fact]
    public void A_player_past_the_last_level_reads_that_more_are_coming()
    {
        using var game = NewGame(level: 12);
        game.Data["settings.json"] = """{ "MaxLevel": 11 }""";
        game.Drive("home").Expect(look => !look.Texts.Contains("Level 12")).Drive("press Level");
        Assert.IsType<ComingSoonLevelPopup>(Assert.Single(game.App.Ui.Panels));
    }

    /// <summary>
    /// With many moves left, a new bomb makes the chef cheer. With one move he turns sad, and
    /// another bomb must not change that. Three more moves bring him back to idle.
    /// </summary>
    [Fact]
    public void The_baker_keeps_worrying_during_a_great_move_until_new_moves_arrive()
    {
        using var game = Playing(NewGame(level: 12));
        var play = game.App.Scene.Play!;
        var chef = game.App.Ui.SceneLayer.Children.OfType<PlayScreen>().Single().Chef;
        List<string> seen = [];
        Then(() => play.Level.Events.RaisePowerUpCreated(DropItemType.Bomb));
        Then(() => play.Moves.SetMoveLimit(1));
        Then(() => play.Level.Events.RaisePowerUpCreated(DropItemType.Bomb));
        Then(() => play.State.AddMoves(3));
        Assert.Equal(["Excellent", "Sad", "Sad", "Idle"], seen);

        // Notes the animation right after the change and only then lets time pass, so that a short
        // animation is seen before it ends and the next change starts from a settled state.
        void Then(Action change)
        {
            change();
            seen.Add($"{chef.currentPlayAnimation}");
            game.Drive("wait 2");
        }
    }

    [Theory]
    [InlineData("true", true)]
    [InlineData("false", false)]
    public void A_setting_decides_whether_a_level_presents_what_is_new(string wanted, bool isShown)
    {
        using var game = NewGame(level: 11);
        game.Data["level-road.json"] = $$"""{ "randomBoosters": [], "match3BoosterTypes": [], "canShowLevelCandyInfo": {{wanted}} }""";
        game.Drive($"{Enter}; wait 6").Expect(look => look.Open.Contains(nameof(CandyInfoPopup)) == isShown);
        if (!isShown) return;
        // A player who closes the card with "back" may not have read it. Only "Got it!" counts as read.
        game.Drive($"back; {Enter}; wait 6").Expect(look => look.Open.Contains(nameof(CandyInfoPopup)));
        game.Drive($"press Got it!; {Enter}; wait 6").Expect(look => look.Open.Count == 0);
    }

    [Theory]
    [InlineData("win; press Continue")]
    [InlineData($"lose; {GiveUp}")]
    public void A_level_played_from_the_editor_costs_and_pays_nothing_and_returns_to_the_editor(string steps)
    {
        using var game = NewGame(level: 12, app => app.SceneController.Register(MyScenes.Editor, () => new SceneContent(View: new())));
        var app = game.Drive("home").App;
        // The editor's level is 7 and the player's is 12, so a mix-up of the two would show in the
        // level checked below. The scene is loaded directly, without the level's panel.
        app.Levels.editorLevel = app.Levels.GetLevelData(7);
        app.SceneController.Load(MyScenes.Match3Scene);

        game.Drive($"{steps}; wait 2").Expect(look => look is { Scene: MyScenes.Editor, Level: 12, Coins: 500, Lives: 5 });
        Assert.Equal((0, 0), (app.InGameEventsHandler.CurrentWinStreak, app.InGameEventsHandler.TotalTryToCompleteLevel));
    }

    /// <summary>A game without the features that would pay something or interrupt.</summary>
    private static DrivenGame NewGame(int level = 1, Action<GameApp>? plug = null) => new()
    {
        Level = level,
        Features = () => [new LivesFeature(), new BoosterOfferFeature(), new WinStreakFeature(), new LevelRoadFeature(), new Extra(plug)],
    };

    /// <summary>
    /// Returns the game it was given, so a new game can be wrapped in this call under a single
    /// using. After entering it only waits and presses nothing, so a card that needs "Got it!"
    /// would hold it up.
    /// </summary>
    private static DrivenGame Playing(DrivenGame game) =>
        game.Drive(Enter).WaitUntil(() => game.App.Scene.Play?.State.Step == PlayStep.Playing, seconds: 30);

    /// <summary>
    /// Stands last in the list of NewGame, so that a plug can look up the features before it, as
    /// the robot's test does with LevelRoadFeature. Without a plug it does nothing.
    /// </summary>
    private sealed class Extra(Action<GameApp>? plug) : IFeature
    {
        public void PlugInto(GameApp app) => plug?.Invoke(app);
    }
}
