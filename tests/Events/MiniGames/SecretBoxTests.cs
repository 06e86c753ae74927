/*
 * Plays the secret box partly through its controller and partly through scripted presses, to check
 * fees, prices of continuing, explanations, restarts and the grand prize. A game runs from
 * OnPlayButtonClicked, which takes the fee, through Begin and calls of ClickedOnGift, until a bomb
 * stops it. Then it's continued for coins or an advertisement, or ended by GiveUp. Find reads the
 * shuffled layout, so the tests choose a bomb or a reward on purpose and don't depend on chance.
 */
using Dornapel.Game.App;
using Dornapel.Game.DevTools.Driving;
using Dornapel.Game.Events.Framework;
using Dornapel.Game.Events.MiniGames;
using Dornapel.Game.Foundation;

namespace Dornapel.Tests.Events.MiniGames;

public class SecretBoxTests
{
    [Fact]
    public void On_each_day_of_its_weekend_the_first_play_is_free_and_then_the_fee_rises()
    {
        using var game = NewGame();
        // Eight days lead from one Saturday to the next, so the loop covers a weekend, five days
        // without the event and a new weekend, whose fees start at 0 again.
        for (var day = 0; day < 8; day++)
        {
            // The first day is a Saturday.
            int[] fees = day % 7 < 2 ? [0, 25, 50, 75, 100, 125, 150, 200, 250, 300, 400, 500, 500] : [];
            // Enough for these plays, and one coin too few for the next.
            game.Game.MyDB.SaveRewardData(RewardTypes.Coin, fees.Sum() + 499);
            // The repeated 500 at the end of the list shows that the fee has stopped rising.
            foreach (var fee in fees)
            {
                Assert.Equal(fee, Paid(game, Box(game).OnPlayButtonClicked));
                Box(game).GiveUp();
            }
            // At the weekend, 499 coins are left for a fee of 500. On the other days nothing was
            // played, so the box refuses even the play that would be the free one.
            Assert.False(Box(game).OnPlayButtonClicked());
            game.Drive("skip 1d; wait 2");
        }
    }

    [Fact]
    public void Only_the_first_continue_ever_is_free_and_each_game_has_its_own_rising_prices_and_one_advertisement()
    {
        using var game = NewGame();
        var box = Box(game);
        // The free continue doesn't count as a step of the price list: after it, the first game
        // still begins at 15. The second game begins at 15 too, because prices start over but the
        // free continue doesn't.
        foreach (var prices in (int[][])[[0, 15, 20], [15, 20, 30]])
        {
            box.OnPlayButtonClicked();
            box.Begin();
            foreach (var price in prices)
            {
                ReachBomb(box);
                // A bomb has stopped the game, so nothing can be collected.
                Assert.Null(box.CollectAndQuit());
                Assert.Equal(price, Paid(game, box.ContinueAndRetry));
                // The bomb that was found can't be picked again.
                Assert.Null(box.ClickedOnGift(Find(box, bomb: true)));
            }
            // The second bomb after the paid continues finds the advertisement used up. The next
            // game offers one again.
            foreach (var isOffered in (bool[])[true, false])
            {
                ReachBomb(box);
                Assert.Equal(isOffered, box.WatchAdToContinue());
            }
            box.GiveUp();
        }
    }

    [Fact]
    public void The_rules_are_explained_only_in_the_first_game()
    {
        using var game = NewGame();
        foreach (var isNew in (bool[])[true, false])
        {
            // The first press pays the fee and the second begins the game. The second round is on
            // the same day, so its fee is 25.
            game.Drive($"home; press Secret box; press Play {(isNew ? "free" : "25")}; wait 1; press Play; wait 2")
                .Expect(look => Says(look, "Pick any cloche") == isNew);
            // Cloches are numbered from 1 on the screen, but Find counts from 0.
            game.Drive($"press Cloche {Find(Box(game), bomb: false) + 1}; wait 2").Expect(look => Says(look, "Keep playing") == isNew);
            if (isNew) game.Drive("press Tap to continue; wait 1");
            Box(game).GiveUp();
            game.Kill();
        }

        static bool Says(Look look, string words) => look.Texts.Any(text => text.StartsWith(words));
    }

    [Fact]
    public void A_kill_loses_no_reward_and_undoes_no_bomb()
    {
        using var game = NewGame().Drive("press Secret box; press Play free; press Play; wait 2; press Cloche 1");
        var collected = Box(game).Current!.Board;
        // Kill runs before the text for Drive is put together, so Find reads the layout of the
        // restarted game, which is the one on the screen.
        game.Kill().Drive($"home; press Secret box; wait 1; press Cloche {Find(Box(game), bomb: true) + 1}");
        game.Kill().Drive("home; press Secret box; wait 2").Expect(look => look.Texts.Contains("You found a bomb!"));
        game.Drive("press Continue free; wait 2; press Collect; press Collect and quit").Kill().Drive("home");
        game.Expect(look => look.Coins == 5000 + collected.AmountOf(RewardTypes.Coin));
        Assert.Single(collected);
        Assert.Null(Box(game).Current);
    }

    [Fact]
    public void A_continue_removes_only_the_bomb_found_last_and_needs_enough_coins()
    {
        using var game = NewGame();
        var box = Box(game);
        box.OnPlayButtonClicked();
        box.Begin();
        // From step 15 on, there are two bombs.
        while (box.Current!.currentStep < 15) box.ClickedOnGift(Find(box, bomb: false));
        var foundFirst = Find(box, bomb: true) + 1;
        // Both numbers must be read before the first press. With two bombs, the first and the last
        // index of coal are different cloches.
        var foundLast = box.Current.randomizedWithFixData.ToList().FindLastIndex(item => item.SelectRewardType == RewardTypes.Coal) + 1;

        game.Drive($"press Secret box; press Cloche {foundFirst}; wait 3; press Continue free; wait 1; press Cloche {foundLast}; wait 3");
        // The free continue has been used, so the next one costs 15 and 14 coins are one too few.
        game.Game.MyDB.SaveRewardData(RewardTypes.Coin, 14);
        game.Drive("press Continue").Expect(look => look.Texts.Contains("Not enough coins!") && box.Current.IsStopped);
        game.Game.MyDB.SaveRewardData(RewardTypes.Coin, 15);
        game.Drive("wait 1; press Continue; wait 1").Expect(look => look.Coins == 0);
        // The first bomb's cloche can be pressed again after the second continue, so a removed
        // bomb stays away for one continue only.
        game.Expect(look => look.Controls.Contains($"Cloche {foundFirst}") && !look.Controls.Contains($"Cloche {foundLast}"));
    }

    [Fact]
    public void The_last_step_adds_the_grand_prize_which_can_be_claimed_after_the_weekend()
    {
        using var game = NewGame();
        var box = Box(game);
        const int GrandPrize = 1000;
        var coins = GrandPrize;
        box.OnPlayButtonClicked();
        box.Begin();
        // The pattern doesn't match null or other kinds of reward, so only coins are added to the
        // expected sum.
        while (!box.IsGrandPrizeWon)
            if (box.ClickedOnGift(Find(box, bomb: false)) is (RewardTypes.Coin, var amount)) coins += amount;
        // This balance is read after the restart but before the claim, so the claim must add the
        // grand prize and all coins found.
        coins += game.Kill(away: TimeSpan.FromDays(3)).Drive("home").Look.Coins;
        game.Drive("press Secret box; press Collect; home").Expect(look => look.Coins == coins);
    }

    private static DrivenGame NewGame() => new DrivenGame
    {
        Level = 30,
        Now = new(2025, 1, 11, 9, 0, 0, DateTimeKind.Utc),
        Player = game => game.MyDB.SaveRewardData(RewardTypes.Coin, 5000),
        Features = () => (IFeature[])[new EventsFeature(), new SecretBoxFeature()],
    }.Drive("home");

    /// <summary>
    /// Returns the fall in the coin balance, 0 for something free. A refused purchase fails the
    /// test here instead of looking free.
    /// </summary>
    private static int Paid(DrivenGame game, Func<bool> buy)
    {
        var before = game.Game.MyDB.GetRewardData(RewardTypes.Coin);
        Assert.True(buy());
        return before - game.Game.MyDB.GetRewardData(RewardTypes.Coin);
    }

    /// <summary>
    /// Opening a reward leads to the next layout, and only then is the bomb looked up. Find gives
    /// -1 for a layout without a bomb.
    /// </summary>
    private static void ReachBomb(Vexo_SecretBoxController box)
    {
        box.ClickedOnGift(Find(box, bomb: false));
        box.ClickedOnGift(Find(box, bomb: true));
    }

    /// <summary>Finds a cloche with a bomb, which the code calls coal, or one with a reward.</summary>
    private static int Find(Vexo_SecretBoxController box, bool bomb) =>
        box.Current!.randomizedWithFixData.ToList().FindIndex(item => (item.SelectRewardType == RewardTypes.Coal) == bomb);

    private static Vexo_SecretBoxController Box(DrivenGame game) => game.App.Find<SecretBoxFeature>()!.Box!;
}
