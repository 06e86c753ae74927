/*
 * Checks on a bare GameRoot that an unlocked booster is announced and handed out a single time,
 * however often the game looks for it.
 */
using Dornapel.Game;
using Dornapel.Game.Economy;
using Dornapel.Game.Foundation;
using Dornapel.Game.PlayerData;

namespace Dornapel.Tests.Economy;

public class BoosterUnlocksTests
{
    [Fact]
    public void BoosterUnlockCondition_returns_the_booster_of_a_level_only_once()
    {
        using var game = new GameRoot();
        var condition = new BoosterUnlockCondition(game);
        const int levelWithBooster = 13;
        const int levelWithoutBooster = 11;
        const int boosterId = 4;
        Assert.Equal(boosterId, condition.GetUnlockedBooster(levelWithBooster));
        // The first call has used up the booster, so the order of these calls matters: the same
        // level now gives 0, like a level without one.
        Assert.Equal(0, condition.GetUnlockedBooster(levelWithBooster));
        Assert.Equal(0, condition.GetUnlockedBooster(levelWithoutBooster));
    }

    // Players get three of each unlocked booster. At the very level that unlocks mallets or gloves, they get one more for the lesson.
    [Theory]
    [InlineData(9, 0, 0, 0, 0)]
    [InlineData(10, 4, 0, 0, 0)]
    [InlineData(16, 3, 4, 0, 0)]
    [InlineData(20, 3, 3, 3, 3)]
    public void Unlocked_boosters_are_given_only_once(int level, int mallets, int gloves, int pins, int gas)
    {
        using var game = new GameRoot();
        game.SPrefs.SetInt(DBKeys.Level, level);

        // Each round makes a new object, so the memory of what was given must lie in the game. At
        // level 16, a second payment would show as more than 3 mallets and 4 gloves.
        for (var i = 0; i < 2; i++) new BoosterUnlocks(game).CheckBoosterUnlocks();

        RewardTypes[] boosters = [RewardTypes.TapBreaker, RewardTypes.PowerGlove, RewardTypes.CrossCutter, RewardTypes.GasBurst];
        Assert.Equal([mallets, gloves, pins, gas], boosters.Select(game.MyDB.GetRewardData));
    }
}
