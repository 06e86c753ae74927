namespace Dornapel.Game.Board;

/// <summary>In which order a spawner makes the items of its pattern. The numbers stand in level files.</summary>
public enum CandySpawnPatternEnumTypes
{
    Loop = 0,

    /// <summary>First as written, then shuffled each time it begins again.</summary>
    Shuffle = 1,

    /// <summary>As written, once; then random colours.</summary>
    Once = 2,

    /// <summary>Shuffled from the first time on.</summary>
    ShuffleFirst = 3,
}
