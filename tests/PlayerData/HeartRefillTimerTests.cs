/*
 * Checks how lives are spent, refilled over time, bought and made unlimited. A new game has 5
 * lives, which is also the maximum, so each test first takes some or changes the maximum. The
 * calendar then jumps while the game's clocks stand still, so the number of lives and the time
 * left have to be right as soon as they are read.
 */
using Dornapel.Game;
using Dornapel.Game.Foundation;
using Dornapel.Game.PlayerData;

namespace Dornapel.Tests.PlayerData;

public sealed class HeartRefillTimerTests : IDisposable
{
    private readonly GameRoot game = new();

    private HeartRefillTimer Lives => game.HeartRefillTimer;

    public void Dispose() => game.Dispose();

    [Fact]
    public void A_spent_life_refills_and_then_the_timer_stops()
    {
        Assert.True(Lives.TakeLife());
        Assert.Equal((4, TimeSpan.FromMinutes(29)), (Lives.GetLife, Lives.Left));

        game.Calendar.Jump(TimeSpan.FromMinutes(29));

        Assert.Equal((5, TimeSpan.Zero), (Lives.GetLife, Lives.Left));
        // With all lives back there is nothing to wait for, so the stored end must be gone too.
        Assert.False(game.SPrefs.HasKey(nameof(TimerKeys.LifeTimer)));
    }

    [Fact]
    public void Lives_refill_up_to_a_higher_maximum_and_those_above_a_lower_one_stay_until_spent()
    {
        // Raising the maximum gives no lives by itself, but 5 of 8 leaves some missing, so the
        // timer starts.
        Lives.SetMaxLife(8);
        Assert.Equal((5, TimeSpan.FromMinutes(29)), (Lives.GetLife, Lives.Left));
        Assert.True(Lives.GiveLife());
        // 9 is more than the maximum of 8, so the call is refused.
        Assert.False(Lives.SetLifeAmount(9));

        Lives.SetMaxLife(8, refillUptoMaxLives: true);
        Assert.False(Lives.GiveLife());

        Lives.SetMaxLife(Globalvariables.DefaultMaxLives);
        Lives.TakeLife();
        // The 8 lives outlast the lower maximum of 5. After one is spent, 7 are still more than 5,
        // so no timer runs.
        Assert.Equal((7, TimeSpan.Zero), (Lives.GetLife, Lives.Left));
    }

    [Fact]
    public void A_clock_set_back_while_the_game_runs_does_not_delay_lives()
    {
        game.MyDB.Grant(RewardTypes.Unlimited_Life, 30);
        // Even while lives are unlimited, this takes one, and its refill of 29 minutes starts
        // beside the 30 unlimited minutes.
        Lives.TakeLife();

        game.Calendar.Jump(TimeSpan.FromHours(-20));

        // While lives are unlimited, Left is the time until that ends.
        Assert.Equal((4, TimeSpan.FromMinutes(30)), (Lives.GetLife, Lives.Left));
        // Both times, 29 and 30 minutes, are over now, although the clock still shows an earlier
        // time than at the start.
        game.Calendar.Jump(TimeSpan.FromMinutes(30));
        Assert.Equal((5, false), (Lives.GetLife, Lives.IsUnlimited));
    }

    /// <summary>
    /// The first life takes 29 minutes. If the player is there when it comes, the second one takes 29 minutes too. Otherwise, each
    /// further life takes 30. The time left is rounded up to whole minutes.
    /// </summary>
    [Theory]
    [InlineData(-1, 2, 1)]
    [InlineData(0, 3, 29)]
    [InlineData(30, 4, 30)]
    [InlineData(40, 4, 20)]
    [InlineData(40.5, 4, 20)]
    [InlineData(60, 5, 0)]
    [InlineData(100_000_000, 5, 0)]
    public void Lives_come_back_while_the_player_is_away(double minutesAfterFirstLife, int lives, double minutesLeft)
    {
        for (var i = 0; i < 3; i++) Lives.TakeLife();

        game.Calendar.Jump(TimeSpan.FromMinutes(29 + minutesAfterFirstLife));

        // Example for 40: 69 minutes have passed since the lives were taken. The first came back
        // after 29 and the second after 59, which makes 4, and the third is due after 89, so 20
        // minutes are left. With 40.5 it would be 19.5, rounded up to 20.
        Assert.Equal((lives, minutesLeft), (Lives.GetLife, Lives.Left.TotalMinutes));
    }

    [Fact]
    public void A_wrong_clock_costs_no_lives()
    {
        for (var i = 0; i < 5; i++) Lives.TakeLife();
        Assert.False(Lives.TakeLife());
        Assert.False(Lives.CanPlay);

        // No refill takes 60 days, so such an end can only come from a wrong clock. The player
        // then gets all five lives, not just the one that was due.
        var endFromWrongClock = game.Calendar.Now.AddDays(60);
        game.SPrefs.SetString(nameof(TimerKeys.LifeTimer), Timers.Text(endFromWrongClock));

        Assert.Equal(5, Lives.GetLife);
    }

    [Fact]
    public void A_refill_needs_a_missing_life_and_enough_coins()
    {
        const int coinsAtStart = 500;
        Assert.False(Lives.AddLifes());
        for (var i = 0; i < 5; i++) Lives.TakeLife();

        Assert.True(Lives.AddLifes());
        Assert.False(Lives.AddLifes());
        // One payment fills up all five lives, and the two refused calls cost nothing.
        Assert.Equal((5, coinsAtStart - Lives.CoinAmoutForLife), (Lives.GetLife, game.MyDB.GetRewardData(RewardTypes.Coin)));

        // The player has too few coins for a second refill.
        Lives.TakeLife();
        Assert.False(Lives.AddLifes());
        Assert.Equal(4, Lives.GetLife);
    }

    [Fact]
    public void A_player_without_lives_can_play_with_unlimited_lives()
    {
        for (var i = 0; i < 5; i++) Lives.TakeLife();

        game.MyDB.Grant(RewardTypes.Unlimited_Life, 60);

        Assert.True(Lives.CanPlay);
        // Left shows the unlimited hour and not the 29 minutes until the next life.
        Assert.Equal(60, Lives.Left.TotalMinutes);
    }
}
