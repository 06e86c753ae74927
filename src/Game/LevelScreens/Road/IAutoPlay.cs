namespace Dornapel.Game.LevelScreens;

/// <summary>A robot that plays one level after another. Out of moves, it takes the offer for free, up to ten times a level.</summary>
public interface IAutoPlay
{
    /// <summary>The number of offers taken in this level.</summary>
    int ExtraChanceTakenCounter { get; }

    /// <summary>Counts an offer that the robot has taken.</summary>
    void TakenExtraChance();

    /// <summary>Gives up this level, which can't be won with the offers that there are.</summary>
    void MoveToNextLevel();
}
