/*
 * Lets test listeners, stakes, strips and inserts act as other features would: each is plugged
 * into the sockets of a small game, the game is played by text commands, and what they heard is
 * compared with what the game stored and showed. Playing brings a game to its first move, and
 * MeetGoals carries it on until the goals are met, while the panels of the win are still to come.
 * TestListener turns plain callbacks into listeners, so a test can count, write or fail inside a
 * call.
 */
using Dornapel.Game.App;
using Dornapel.Game.Board;
using Dornapel.Game.Engine;
using Dornapel.Game.Foundation;
using Dornapel.Game.LevelScreens;
using Dornapel.Game.Play;
using Dornapel.Game.PlayerData;
using Dornapel.Game.UI;
using Dornapel.Game.Economy;

namespace Dornapel.Tests.LevelScreens;

// What other features are told about a level, and what they show on its panels.
public sealed partial class LevelRoadTests
{
    [Fact]
    public void Listeners_get_a_win_immediately_and_in_order_even_if_one_of_them_fails()
    {
        List<string> heard = [];
        using var game = NewGame(level: 12, app =>
        {
            var db = app.Game.MyDB;
            var listeners = app.Sockets.LevelListeners;
            // Order 0 is called before the streak and the key are stored, DailyQuests between the two, and RunningEvents after both.
            foreach (var order in (int[])[LevelListenerOrder.RunningEvents, LevelListenerOrder.DailyQuests, 0])
                listeners.Add(new TestListener(_ => heard.Add(StreakAndKeys())), order);
            // Grants coins before it throws, so that there is a write to undo. The listeners after
            // it must still be called.
            listeners.Add(new TestListener(_ =>
            {
                db.Grant(RewardTypes.Coin, 1000);
                throw new InvalidOperationException("Burnt");
            }));
            // Adds to the stored value instead of replacing it, so a second call for the same win
            // would show as 24 and not 12.
            listeners.Add(
                new TestListener(outcome => db.SETDATA("Booked", db.GetIntData("Booked") + outcome.Level)), LevelListenerOrder.Last);

            // The first digit is the streak and the second the keys: "10" means that the streak is
            // stored and the key is not yet.
            string StreakAndKeys() => $"{db.GetIntData(DBKeys.CurrentWinStreak)}{db.GetIntData(DBKeys.SeasonPassCollectedKeyCount)}";
        });
        game.ExpectedErrors.Add("listener TestListener failed");
        // The game is killed straight after the goals are met, so everything checked below must
        // have been stored by then.
        MeetGoals(Playing(game));

        // The player has 500 coins from the start and 30 for the win. The 1000 coins of the failed listener are undone.
        game.Kill().Drive("home").Expect(look => look.Level == 13 && look.Coins == 500 + 30 && look.Lives == 5);
        Assert.Equal(["00", "10", "11"], heard);
        Assert.Equal((12, 1), (game.Game.MyDB.GetIntData("Booked"), game.App.Find<WinStreakFeature>()!.Streak.GetWinStreak));
    }

    [Fact]
    public void A_tally_counts_the_sweets_destroyed_in_a_won_level_but_not_in_a_lost_one()
    {
        var kept = 0;
        var destroyed = 0;
        var tally = new LevelTally(points => kept += points);
        using var game = NewGame(level: 12, app =>
        {
            app.Sockets.LevelListeners.Add(tally);
            app.Sockets.LevelListeners.Add(new TestListener(dropped: () => tally.IncreaseScore()));
            // The stake is a function, so the panel after a loss reads the amount of that moment
            // and not the zero from the start.
            app.Sockets.LevelStakes.Add(() => new("drops/BlueColor", tally.ScoreAmount));
        });
        game.Drive($"{Enter}; lose; press Close").Expect(look => look.Texts.Contains($"+{tally.ScoreAmount}")).Drive("home");
        Assert.Equal((0, 0), (kept, tally.ScoreAmount));

        var events = Playing(game).App.Scene.Play!.Level.Events;
        events.BoardItemDestroyed += _ => destroyed++;
        // A special sweet that is used counts as destroyed, too, except a rocket without a partner.
        events.PowerUpUsed += use =>
        {
            // A combo uses up both special sweets: a bomb with a rocket adds 2, a bomb alone adds
            // 1.
            if (use.IsCombo) destroyed += 2;
            else if (use.SwapType != SwapType.Candy_Rocket) destroyed++;
        };
        game.Drive("win");
        Assert.Equal(destroyed, kept);
        Assert.Equal(1, game.App.InGameEventsHandler.PlayInfo.LevelWinStreak);
    }

    /// <summary>
    /// Follows one streak: four stored wins, a fifth won here, a dead board that keeps it at 5, a
    /// closed game that sets it to 0, and a win that starts again at 1.
    /// </summary>
    [Fact]
    public void A_streak_grows_with_wins_and_ends_when_the_game_is_closed_in_a_level()
    {
        using var game = NewGame(level: 14);
        // The streak that the player sees and the one that events count are stored under different
        // keys. All start at 4, so that they can be seen to part later.
        foreach (var key in (string[])[DBKeys.levelWinStreakCount, DBKeys.CurrentWinStreak, Vexo_LevelPlayInfoData.LevelWinStreakPrefsKey])
            game.Game.MyDB.SETDATA(key, 4);
        MeetGoals(Playing(game));
        game.Drive("win; press Share").Expect(look => look.Texts.Contains("5 wins in a row"));
        Assert.True(File.Exists(Path.Combine(game.Folder, WinStreakBox.PictureFile)));
        var router = game.App.InGameEventsHandler;
        Assert.Equal((CurrentWinStreak: 5, LevelWinStreak: 5), (router.CurrentWinStreak, router.PlayInfo.LevelWinStreak));

        var level = Playing(game).App.Scene.Play!.Level;
        var streakAtStake = Assert.Single(game.App.GetEventProgressData());
        Assert.Equal("5", streakAtStake.Standing);
        // A board that no reshuffle can save doesn't end the streak.
        foreach (var square in level.Board) square.Container = null;
        // Without containers there is nothing left to rearrange, so even a forced reshuffle can't
        // help, and a panel opens.
        level.Shuffle.ShuffleItem(force: true);
        game.WaitUntil(() => game.Look.Open.Any()).Drive("home");
        Assert.Equal(5, game.App.Find<WinStreakFeature>()!.Streak.GetWinStreak);

        game.Drive($"{Enter}; wait 2").Kill();
        var streak = game.App.Find<WinStreakFeature>()!.Streak;
        // Four lives are left because only the closed try cost one. The win and the dead board
        // cost none in the end.
        Assert.Equal((GetWinStreak: 0, Best: 5, Lives: 4), (streak.GetWinStreak, streak.Best, game.Look.Lives));
        // The streak that events count ends only with a lost level.
        Assert.Equal(5, game.App.InGameEventsHandler.PlayInfo.LevelWinStreak);
        game.Drive($"{Enter}; win");
        Assert.Equal((GetWinStreak: 1, Best: 5), (streak.GetWinStreak, streak.Best));
    }

    /// <summary>
    /// The cases close the game during play, on the offer after the last move, and on the question
    /// whether to give up. The second Kill must find nothing more to charge, so one try and one
    /// life remain the total.
    /// </summary>
    [Theory]
    [InlineData("wait 4")]
    [InlineData("lose")]
    [InlineData("lose; press Close")]
    public void Closing_the_game_in_a_level_counts_once_as_leaving_it(string steps)
    {
        using var game = NewGame(level: 12);
        game.Game.MyDB.SETDATA(DBKeys.CurrentWinStreak, 7);
        game.Drive($"{Enter}; {steps}").Kill().Drive("home").Kill().Drive("home");

        var router = game.App.InGameEventsHandler;
        Assert.Equal((CurrentWinStreak: 0, TotalTryToCompleteLevel: 1, Lives: 4),
            (router.CurrentWinStreak, router.TotalTryToCompleteLevel, game.Look.Lives));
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
        // Null and the amount 0 drop out of the result. "a" with 5 takes over the 4 of "c"; the
        // two are not added up to 9.
        LossableEventData?[] stakes =
            [new("a", 5, DropItemType.BlueColor), new("b", 2), null, new("c", 4, DropItemType.BlueColor), new("d", 1), new("e", 0)];
        using var game = NewGame(level: 12, app => Array.ForEach(stakes, stake => app.Sockets.LevelStakes.Add(() => stake)));

        // "a" and "c" count the same sweet. The icon of the first and the amount of the last are shown.
        Assert.Equal(["a4", "b2", "d1"], game.App.GetEventProgressData().Select(entry => $"{entry.eventIcon}{entry.amount}"));
    }

    [Fact]
    public void Only_the_first_strip_with_something_to_show_stands_under_the_panel()
    {
        using var game = NewGame(level: 12, app =>
        {
            // Strips are tried in the order of LevelStripOrder: the sign-in, the race, the battle.
            app.Sockets.LevelStrips.Add(_ => app.Ui.Heading("Battle"), LevelStripOrder.ChefBattle);
            app.Sockets.LevelStrips.Add(_ => app.Ui.Heading("Race"), LevelStripOrder.ChefRace);
            // Null means nothing to show, so the turn passes to the race although this strip is
            // asked first.
            app.Sockets.LevelStrips.Add(_ => null, LevelStripOrder.SignIn);
            app.Sockets.LevelInserts.Add(_ => app.Ui.Heading("Friends"));
        });
        game.Drive("home; press Level").Expect(look => look.Texts.Contains("Race") && !look.Texts.Contains("Battle"));
        Assert.Contains("Friends", game.Look.Texts);
    }

    /// <summary>
    /// The kind doesn't depend on which sweet comes first: a bomb with a horizontal rocket is
    /// Rocket_Bomb. A special sweet used alone has None as its second and counts as swapped with a
    /// plain candy.
    /// </summary>
    [Theory]
    [InlineData(DropItemType.RocketVertical, DropItemType.None, SwapType.Candy_Rocket)]
    [InlineData(DropItemType.Bomb, DropItemType.RocketHorizontal, SwapType.Rocket_Bomb)]
    [InlineData(DropItemType.Bomb, DropItemType.MultiColorBooster, SwapType.Bomb_MultiColorBooster)]
    [InlineData(DropItemType.MultiColorBooster, DropItemType.Propeller, SwapType.Propeller_MultiColorBooster)]
    [InlineData(DropItemType.MultiColorBooster, DropItemType.MultiColorBooster, SwapType.MultiColorBooster_MultiColorBooster)]
    public void Each_use_of_special_sweets_has_its_kind(DropItemType first, DropItemType second, SwapType swap) =>
        Assert.Equal(swap, new PowerUpUse(Pos: default, first, second).SwapType);

    /// <summary>
    /// Credits each goal with its full amount, so that no sweets have to be destroyed. Call it only
    /// when a level is in play, because Scene.Play can be null otherwise. The wait lets the game
    /// run on until it has noticed the met goals.
    /// </summary>
    private static void MeetGoals(DrivenGame game)
    {
        var play = game.App.Scene.Play!;
        foreach (var goal in play.Goals.Targets) play.Goals.AddToTargetItem(goal.Type, goal.Amount);
        game.WaitUntil(() => play.State.Step == PlayStep.GoalsMet);
    }

    /// <summary>
    /// A callback that is left out does nothing. The name of this type is part of the error text
    /// that the first test expects, so renaming the type means changing that text, too.
    /// </summary>
    private sealed class TestListener(Action<LevelOutcome>? ended = null, Action? dropped = null) : ILevelListener
    {
        public void LevelEnded(LevelOutcome outcome) => ended?.Invoke(outcome);

        public void DropDestroyed(DropItemType drop) => dropped?.Invoke();
    }
}
