namespace Dornapel.Game.AdsAnalytics;

/// <summary>How much the player has played and bought. The field names are stored, and call a rainbow a spiral.</summary>
public sealed class PlayerLevelExperienceData
{
    /// <summary>The results of the latest levels, oldest first.</summary>
    public List<PlayerLevelStatsData> playerLevelStatsDatas { get; set; } = [];

    public int numberOfConsecutiveAttendDays { get; set; }

    public int numberOfInAppPurchased { get; set; }

    /// <summary>The time at which the last day was counted, in ticks; 0 if no day was counted yet.</summary>
    public long lastOpenedUniqueDayDateTime { get; set; }

    internal float AverageLevelPlayTime => Average(level => level.levelPlayTimeInSeconds);

    internal float AverageSpiralsCreated => Average(level => level.spiralsCreatedInLevel);

    internal float AverageSpringSeasonSpiralScore => Average(level => level.springSeasonSpiralScore);

    internal float AverageBombsCreated => Average(level => level.bombsCreatedInLevel);

    private float Average(Func<PlayerLevelStatsData, float> figure) => playerLevelStatsDatas.Select(figure).DefaultIfEmpty().Average();
}
