namespace Dornapel.Game.Levels.Data;

/// <summary>The kinds of step in a lesson. The numbers are stored in level files.</summary>
public enum TutorialType
{
    None = 0,
    Swap = 1,
    DoubleClick = 2,
    ClickToContinue = 3,
    Mallet = 4,
    MultiColorBoosterHammer = 5,

    /// <summary>Shows a text for a while. The player can go on playing.</summary>
    Temporary = 6,
    SwapHint = 7,
    DoubleClickHint = 8,
    CrossBooster = 9,
    BombBooster = 10,
}
