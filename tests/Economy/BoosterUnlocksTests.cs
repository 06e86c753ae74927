using Dornapel.Game;
using Dornapel.Game.Economy;
using Dornapel.Game.Foundation;
using Dornapel.Game.PlayerData;

namespace Dornapel.Tests.Economy;

public class BoosterUnlocksTests
{
    [Fact]
    public void A_level_that_unlocks_a_booster_is_recorded_once()
    {
        using var game = new GameRoot();
        Assert.Equal([4, 0, 0], new[] { 13, 13, 11 }.Select(new BoosterUnlockCondition(game).GetUnlockedBooster));
    }

    [Theory]
    [InlineData(9, 0, 0, 0, 0)]
    [InlineData(10, 4, 0, 0, 0)]
    [InlineData(16, 3, 4, 0, 0)]
    [InlineData(20, 3, 3, 3, 3)]
    public void The_first_boosters_are_given_once_at_their_level(int level, int mallets, int gloves, int pins, int gas)
    {
        using var game = new GameRoot();
        game.SPrefs.SetInt(DBKeys.Level, level);

        for (var i = 0; i < 2; i++) new BoosterUnlocks(game).CheckBoosterUnlocks();

        Assert.Equal(
            [mallets, gloves, pins, gas],
            new[] { RewardTypes.TapBreaker, RewardTypes.PowerGlove, RewardTypes.CrossCutter, RewardTypes.GasBurst }.Select(
                game.MyDB.GetRewardData));
    }
}
