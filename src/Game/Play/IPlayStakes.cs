using Dornapel.Game.Levels;

namespace Dornapel.Game.Play;

/// <summary>The costs and rewards of a play. Plays of robots and testers have none.</summary>
public interface IPlayStakes
{
    /// <summary>Called at the first move. From then on, the play counts as a try.</summary>
    void CountTry();

    /// <summary>Pays for a win and moves the player on to the next level, in a single write.</summary>
    void Win(LevelReward reward, int movesLeft);

    /// <summary>Pays coins that fly in from the board after the win.</summary>
    void Add(int coins);

    /// <summary>Records that the player has lost the level or quit it.</summary>
    void GiveUp(LevelResultType how, int movesLeft);

    /// <summary>Refunds a play that ended through no fault of the player's.</summary>
    void Refund();

    /// <summary>Takes coins. Returns false and takes nothing if there are too few.</summary>
    bool Spend(int coins);
}
