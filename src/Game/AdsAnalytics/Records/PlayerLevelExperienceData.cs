namespace Dornapel.Game.AdsAnalytics;

/// <summary>How devoted the player has been so far. Stored with these field names.</summary>
public sealed class PlayerLevelExperienceData
{
    /// <summary>The last levels, the oldest first.</summary>
    public List<PlayerLevelStatsData> playerLevelStatsDatas { get; set; } = [];

    public int numberOfConsecutiveAttendDays { get; set; }

    public int numberOfInAppPurchased { get; set; }

    /// <summary>In ticks: when the last day was counted. 0: never.</summary>
    public long lastOpenedUniqueDayDateTime { get; set; }

    internal float AverageLevelPlayTime => Average(level => level.levelPlayTimeInSeconds);

    internal float AverageSpiralsCreated => Average(level => level.spiralsCreatedInLevel);

    internal float AverageSpringSeasonSpiralScore => Average(level => level.springSeasonSpiralScore);

    internal float AverageBombsCreated => Average(level => level.bombsCreatedInLevel);

    private float Average(Func<PlayerLevelStatsData, float> figure) => playerLevelStatsDatas.Select(figure).DefaultIfEmpty().Average();
}
