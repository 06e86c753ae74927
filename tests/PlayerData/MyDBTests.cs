/*
 * Checks the player's stocks through a GameRoot that is made without a data folder. The test
 * framework creates a new instance of the class for each test, so every test begins with a new
 * player and may change stocks, clocks and listeners freely. Tests act through MyDB or SPrefs and
 * read the result back from the same game, which Dispose closes.
 */
using Dornapel.Game;
using Dornapel.Game.Foundation;
using Dornapel.Game.PlayerData;

namespace Dornapel.Tests.PlayerData;

public sealed class MyDBTests : IDisposable
{
    private readonly GameRoot game = new();

    [Fact]
    public void A_new_player_begins_with_coins_lives_and_the_first_boosters()
    {
        (RewardTypes Kind, int Amount)[] stocks =
        [
            (RewardTypes.Coin, 500), (RewardTypes.Life, 5), (RewardTypes.Star, 0),
            (RewardTypes.FlyingWhisk, 3), (RewardTypes.TNTAndKnife, 3), (RewardTypes.MagicBowl, 3),
            (RewardTypes.TapBreaker, 0), (RewardTypes.CrossCutter, 0), (RewardTypes.GasBurst, 0), (RewardTypes.PowerGlove, 0),
        ];
        // Tuples compare by value and in order, so a failure shows the kind whose amount is wrong.
        Assert.Equal(stocks, stocks.Select(stock => (stock.Kind, game.MyDB.GetRewardData(stock.Kind))));
    }

    [Fact]
    public void Listeners_are_told_of_spending_after_it_is_stored()
    {
        var heard = new List<string>();
        game.MyDB.RewardTypeAmountChange.Listen(change => heard.Add($"{change.ItemType} {change.PreviousAmount} to {change.NewAmount}"));
        // Reads the stock inside the listener: hearing 450 rather than 500 proves that the
        // spending was stored before the call.
        game.Vexo_GameDelegates.onCoinSpend.Listen(coins => heard.Add($"spent {coins}, has {game.MyDB.GetRewardData(RewardTypes.Coin)}"));

        Assert.True(game.MyDB.Spend(RewardTypes.Coin, 50));
        // After the first spending 450 coins are left, so 451 is refused and must add nothing to
        // the heard list.
        Assert.False(game.MyDB.Spend(RewardTypes.Coin, 451));

        Assert.Equal(["spent 50, has 450", "Coin 500 to 450"], heard);
    }

    [Fact]
    public void A_reward_and_its_mark_are_stored_together_or_not_at_all()
    {
        var heard = 0;
        game.MyDB.RewardTypeAmountChange.Listen(_ => heard++);

        // The exception leaves InOneWrite after both changes were made, so both must be undone,
        // and the listener must not hear of coins that were never stored.
        Assert.Throws<InvalidOperationException>(() => game.SPrefs.InOneWrite(() =>
        {
            game.MyDB.Grant(RewardTypes.Coin, 50);
            game.SPrefs.SetBool("welcomed", true);
            throw new InvalidOperationException();
        }));

        Assert.Equal((500, false, 0), (game.MyDB.GetRewardData(RewardTypes.Coin), game.SPrefs.HasKey("welcomed"), heard));
    }

    [Fact]
    public void Unlimited_time_is_added_to_what_is_left()
    {
        game.MyDB.Grant(RewardTypes.Unlimited_Life, 60);
        game.Clocks.Advance(50 * 60);
        // After 50 of 60 minutes 10 are left, and the new 60 make 70. At 69 more minutes the time
        // still runs; replacing instead of adding would have ended it after 60.
        game.MyDB.Grant(RewardTypes.Unlimited_Life, 60);
        game.Clocks.Advance(69 * 60);
        Assert.True(game.MyDB.IsUnlimited(RewardTypes.Unlimited_Life));

        game.Calendar.Jump(TimeSpan.FromDays(1));

        Assert.False(game.MyDB.IsUnlimited(RewardTypes.Unlimited_Life));
    }

    [Fact]
    public void Lives_stop_at_the_players_maximum()
    {
        game.MyDB.Spend(RewardTypes.Life, 1);

        // One life spent leaves 4, and 3 more would make 7, but the stock ends at 5.
        game.MyDB.Grant(RewardTypes.Life, 3);

        Assert.Equal(5, game.MyDB.GetRewardData(RewardTypes.Life));
    }

    [Theory]
    [InlineData(Match3BoosterType.GasBurst, 19, false, false)]
    [InlineData(Match3BoosterType.GasBurst, 20, true, true)]
    [InlineData(Match3BoosterType.GasBurst, 21, true, false)]
    [InlineData(Match3BoosterType.MagicBowl, 0, true, false)]
    [InlineData(Match3BoosterType.None, 100, false, false)]
    public void A_booster_stays_unlocked_from_its_level_on_but_is_free_only_in_the_level_that_introduces_it(
        Match3BoosterType booster, int level, bool isUnlocked, bool isFree)
    {
        game.SPrefs.SetInt(DBKeys.Level, level);
        // None has no Booster entry, so the null falls back to the reward None, which must not be
        // free either.
        var reward = Booster.Of(booster)?.Reward ?? RewardTypes.None;

        Assert.Equal((isUnlocked, isFree), (game.MyDB.IsUnlocked(booster), game.MyDB.IsBoosterFree(reward)));
    }

    public void Dispose() => game.Dispose();
}
