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
        var unlocks = new BoosterUnlockCondition(game);
        Assert.Equal(4, unlocks.GetUnlockedBooster(13));
        Assert.Equal(0, unlocks.GetUnlockedBooster(13));
        Assert.Equal(0, unlocks.GetUnlockedBooster(11));
    }

    // At the level that unlocks them, mallets and gloves come with one more, which the lesson uses up.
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

        RewardTypes[] boosters = [RewardTypes.TapBreaker, RewardTypes.PowerGlove, RewardTypes.CrossCutter, RewardTypes.GasBurst];
        Assert.Equal([mallets, gloves, pins, gas], boosters.Select(game.MyDB.GetRewardData));
    }
}
