using Dornapel.Game.Foundation;

namespace Dornapel.Game.Levels.Data;

/// <summary>A level in the editor's list.</summary>
public sealed class LevelRecord
{
    public int id { get; set; }
    public int levelNo { get; set; }
    public int loadingHintId { get; set; }
    public string? owner { get; set; }

    /// <summary>The name of a <see cref="CandyLevelTypeEnum"/>.</summary>
    public string? type { get; set; }

    public string? group { get; set; }
    public int status { get; set; }

    /// <summary>The name of a <see cref="CandyLevelDifficulty"/>.</summary>
    public string? difficulty { get; set; }

    public CandyLevelData? data { get; set; }

    /// <summary>Returns the level's entry in the index.</summary>
    public CandyLevelInfo GetLevelInfo() => new()
    {
        levelNo = levelNo,
        canyLeveltype = type.ToEnum(CandyLevelTypeEnum.MainUser),
        candyLevelDifficultyType = difficulty.ToEnum(CandyLevelDifficulty.EasyLevel),
    };
}
