namespace Dornapel.Game.Levels.Data;

/// <summary>The entry of a level in the index.</summary>
public sealed class CandyLevelInfo
{
    public int levelNo { get; set; }
    public CandyLevelTypeEnum canyLeveltype { get; set; }
    public CandyLevelDifficulty candyLevelDifficultyType { get; set; }
}
