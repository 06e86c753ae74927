namespace Dornapel.Game.Board;

/// <summary>The order in which a spawner makes the items of its pattern. The numbers are stored in level files.</summary>
public enum CandySpawnPatternEnumTypes
{
    Loop = 0,

    /// <summary>As written the first time, then shuffled for each repeat.</summary>
    Shuffle = 1,

    /// <summary>As written, once. After that, random colours fall.</summary>
    Once = 2,

    /// <summary>Shuffled from the start.</summary>
    ShuffleFirst = 3,
}
