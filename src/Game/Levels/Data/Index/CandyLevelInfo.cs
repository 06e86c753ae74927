namespace Dornapel.Game.Levels.Data;

/// <summary>What kind of level a number stands for.</summary>
public sealed class CandyLevelInfo
{
    public int levelNo { get; set; }
    public CandyLevelTypeEnum canyLeveltype { get; set; }
    public CandyLevelDifficulty candyLevelDifficultyType { get; set; }
}
