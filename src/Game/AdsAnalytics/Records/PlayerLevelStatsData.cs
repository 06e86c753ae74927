namespace Dornapel.Game.AdsAnalytics;

/// <summary>The result of one level. Spirals are rainbows. The field names are stored.</summary>
public sealed record PlayerLevelStatsData
{
    public int spiralsCreatedInLevel { get; init; }
    public float levelPlayTimeInSeconds { get; init; }
    public float springSeasonSpiralScore { get; init; }
    public int bombsCreatedInLevel { get; init; }
    public bool isWin { get; init; }
}
