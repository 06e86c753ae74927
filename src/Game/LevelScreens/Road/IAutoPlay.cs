namespace Dornapel.Game.LevelScreens;

/// <summary>Plays level after level while nobody watches. Out of moves it takes the offer for nothing, ten times in a level.</summary>
public interface IAutoPlay
{
    /// <summary>How many offers it has taken in this level.</summary>
    int ExtraChanceTakenCounter { get; }

    void TakenExtraChance();

    /// <summary>This level can't be won with the offers that there are.</summary>
    void MoveToNextLevel();
}
