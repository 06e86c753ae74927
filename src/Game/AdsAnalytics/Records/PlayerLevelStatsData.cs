namespace Dornapel.Game.AdsAnalytics;

/// <summary>How one level went. Stored with these field names.</summary>
public sealed record PlayerLevelStatsData
{
    public int spiralsCreatedInLevel { get; init; }
    public float levelPlayTimeInSeconds { get; init; }
    public float springSeasonSpiralScore { get; init; }
    public int bombsCreatedInLevel { get; init; }
    public bool isWin { get; init; }
}
