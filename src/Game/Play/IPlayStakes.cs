using Dornapel.Game.Levels;

namespace Dornapel.Game.Play;

/// <summary>What a play costs its player and pays. Plays of robots and testers have none.</summary>
public interface IPlayStakes
{
    /// <summary>The player has acted: from now on the play counts as a try.</summary>
    void Count();

    /// <summary>Pays for a win and leads on to the next level, all in one write.</summary>
    void Win(LevelReward reward, int movesLeft);

    /// <summary>Pays coins that came on top.</summary>
    void Add(int coins);

    void GiveUp(LevelResultType how, int movesLeft);

    /// <summary>The play ends through no fault of the player's: it costs nothing.</summary>
    void Return();

    /// <summary>Takes coins. False, and nothing is taken, when there are too few.</summary>
    bool Spend(int coins);
}
