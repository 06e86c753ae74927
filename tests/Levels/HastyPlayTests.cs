/*
 * Plays a spread of real levels from start to end with random presses and then checks the player's
 * coins, lives and boosters. The test calls Play for each chosen level, which builds a player and
 * a level master on one game clock, then alternates Press with short advances of that clock until
 * the play is won or lost. One Dice, seeded with the level number, drives the presses, the pauses
 * and part of the setup, so a failing level can be run again with the same choices.
 */
using Dornapel.Game;
using Dornapel.Game.Board;
using Dornapel.Game.Engine;
using Dornapel.Game.Foundation;
using Dornapel.Game.Levels;
using Dornapel.Game.Play;
using Dornapel.Game.PowerUps;
using Dornapel.Platform.Chance;
using Dornapel.Platform.Clips;
using Dornapel.Platform.Logging;
using Dornapel.Tests.Board;

namespace Dornapel.Tests.Levels;

/// <summary>Plays the game's levels with presses that wait for nothing.</summary>
public class HastyPlayTests
{
    /// <summary>
    /// Used both as the price of the offer and in the expected coins, so the two can't drift apart.
    /// </summary>
    private const int OfferPrice = 70;

    private static readonly ClipLibrary Clips = ClipLibrary.Load(new(TestBoard.Assets), Log.Silent);

    private static readonly RewardTypes[] Boosters =
        [RewardTypes.TapBreaker, RewardTypes.PowerGlove, RewardTypes.CrossCutter, RewardTypes.GasBurst, RewardTypes.MagicBowl];

    [Fact]
    public void Every_play_ends_with_the_right_rewards_whatever_is_pressed_at_any_time()
    {
        // Levels 1, 5, 9 and so on up to 97, which makes 25 plays.
        for (var number = 1; number <= 100; number += 4) Play(number);
    }

    private static void Play(int number)
    {
        var file = Path.Combine(TestBoard.Assets, "levels", $"{number}.json");
        var data = LevelReader.Read(file, File.ReadAllText(file));
        // Lesson steps would refuse presses other than their own, so they are removed before the
        // master is built.
        data.tutorialBaseData.Clear();

        var dice = new Dice((ulong)number);
        // A tiny number of moves makes running out, buying and losing common. The stakes below
        // receive the same number.
        data.totalMoves = 1 + dice.Next(5);
        using var game = new GameRoot();
        foreach (var booster in Boosters) game.MyDB.SaveRewardData(booster, 1);
        var score = new MyMockScoreManager(game.MyDB, game.SPrefs, new(readFile: _ => null, Log.Silent));
        score.SetLevelCheat(number);
        var results = new MyMatch3LevelResultTracker(game.MyDB, game.GameConfigManager, game.Calendar);
        using var play = new MyCandyLevelMaster(data, (ulong)number, game.Clocks.Game, Clips, Log.Silent, new()
        {
            LevelNumber = number,
            SkipsIntroduction = true,
            Stakes = new PlayerStakes(game, results, score, data.totalMoves),
            Stock = new PlayerBoosters(game.MyDB, game.GameDelegates),
            Boosters = new Match3BoosterItemSelection().Add(Match3BoosterType.MagicBowl),
            StreakStep = dice.Next(4),
            Offers = [new() { coinAmount = OfferPrice, moveCount = 5, TNTCount = 1 }],
        });

        var purchases = 0;
        play.State.PlayLevel();
        for (var i = 0; play.State.Step is not (PlayStep.Won or PlayStep.Lost); i++)
        {
            // Turns a play that never ends into a failure that names the step it is stuck in.
            Assert.True(i < 20000, $"Level {number} stays at {play.State.Step}.");
            Press(play, dice);
            if (play.State.Step == PlayStep.OutOfMoves)
            {
                // Each stop without moves either costs one offer or ends the play: when a purchase
                // fails, the player gives up.
                if (play.Offers.Purchase_SpecialOffer()) purchases++;
                else play.State.GiveUp();
            }
            game.Clocks.Game.Advance(0.2 * dice.Next());
        }
        // Lets the ending and whatever is still falling run out, as the checks below need a board
        // at rest.
        game.Clocks.Game.Advance(20);

        var isWon = play.State.Step == PlayStep.Won;
        // With two purchases and a win, this is the starting gold - 140 + the coins of the level.
        // A loss brings no coins, and costs one life instead.
        var expectedCoins = Globalvariables.StartingGold - purchases * OfferPrice + (isWon ? play.Goals.Coins!.Amount : 0);
        var expectedLives = Globalvariables.DefaultMaxLives - (isWon ? 0 : 1);
        var coins = game.MyDB.GetRewardData(RewardTypes.Coin);
        var lives = game.MyDB.GetRewardData(RewardTypes.Life);
        Assert.Equal((number, expectedCoins, expectedLives), (number, coins, lives));
        // One of each of the five boosters was stored, so after three uses two must be left.
        Assert.Equal((number, Boosters.Length - play.Log.GetTotalUsedBoosterAmount), (number, Boosters.Sum(game.MyDB.GetRewardData)));
        Assert.True(play.Level.IsSettled && !play.Level.InputLocks.Any, $"Something still holds the board of level {number}.");
    }

    private static void Press(MyCandyLevelMaster play, Dice dice)
    {
        var level = play.Level;
        var controls = play.Level.Controls;
        var pos = new MyBoardItemSquarePosition(dice.Next(level.Board.Width), dice.Next(level.Board.Height));
        // A roll below 10 without a possible swap falls through to the random swap of the next
        // case. A roll of 19 ends in a skip only once in twenty times, and otherwise presses
        // nothing.
        switch (dice.Next(20))
        {
            case < 10 when level.Search.CheckSwapHint(dice) is { } hint:
                controls.OnSwap(hint.PrimaryPosition, hint.TargetPosition - hint.PrimaryPosition);
                break;
            case < 14:
                controls.OnSwap(pos, dice.Pick(MyBoardItemSquarePosition.FourNeighbours));
                break;
            case < 18:
                controls.OnDoubleClick(pos);
                break;
            case 18:
                play.Boosters.InLevel.UseOn(dice.Pick(InLevelBoosters.All), pos);
                break;
            case 19 when dice.Next(20) == 0:
                play.State.SkipEnding();
                break;
        }
    }
}
