using Dornapel.Game.Board;

namespace Dornapel.Game.Levels.Data;

/// <summary>The items that a spawner makes, one after another.</summary>
public sealed class CandySpawnPatternTypeData
{
    public CandySpawnPatternEnumTypes CandyPatterntype { get; set; }
    public List<SpawnPatternItemData> patternItems { get; set; } = [];

    /// <summary>Whether items that the board is short of may come first.</summary>
    public bool isImmediateSpawnAvailable { get; set; }

    /// <summary>Whether a machine over the square shows what the spawner makes.</summary>
    public bool isGenerator { get; set; }
}
