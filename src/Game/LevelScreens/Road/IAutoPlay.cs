namespace Dornapel.Game.LevelScreens;

/// <summary>
/// A robot that plays level after level. When its moves run out, it takes the offer of more moves without paying, up to ten times a level.
/// </summary>
public interface IAutoPlay
{
    /// <summary>The number of offers taken in this level.</summary>
    int ExtraChanceTakenCounter { get; }

    /// <summary>Counts an offer that the robot has taken.</summary>
    void TakenExtraChance();

    /// <summary>Gives up this level, because no offer is left.</summary>
    void MoveToNextLevel();
}
