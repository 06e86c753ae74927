namespace Dornapel.Game.Engine;

/// <summary>The player's moves, as the rules of the board see them.</summary>
public interface IMoves
{
    int GetRemainingMoves { get; }

    /// <summary>Counts one move, and runs everything that acts after each move.</summary>
    void TriggerMove();

    /// <summary>Called when the player acts without a move, as with a booster. From then on the play counts as a try.</summary>
    void MakeFirstMoveActions();
}
