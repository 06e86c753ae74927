namespace Dornapel.Game.DevTools;

/// <summary>One player's progress and boosters, from their save on the server. <c>buildHammer</c> is the number of stars.</summary>
public sealed record UserStatistic(
    string userId, string displayName, int levelNumber, int coin, int buildHammer, int areaIndex,
    int tapBreaker, int crossCutter, int gasBurst, int powerGlove, int TNTAndKnife, int flyingWhisk, int magicBowl,
    int seasonPassKeys, string seasonPassActiveID, int seasonPassBoughtCount, int seasonPassEndCoinAmount, int collectionEventProgress);
