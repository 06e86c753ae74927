using Dornapel.Game.Board;

namespace Dornapel.Game.Levels.Data;

/// <summary>What a spawner makes, one after another.</summary>
public sealed class CandySpawnPatternTypeData
{
    public CandySpawnPatternEnumTypes CandyPatterntype { get; set; }
    public List<SpawnPatternItemData> patternItems { get; set; } = [];

    /// <summary>Things of which the board is short may come first.</summary>
    public bool isImmediateSpawnAvailable { get; set; }

    /// <summary>A machine over the square shows what it makes.</summary>
    public bool isGenerator { get; set; }
}
