namespace Dornapel.Game.Engine;

/// <summary>What the board must know of the player's moves.</summary>
public interface IMoves
{
    int GetRemainingMoves { get; }

    /// <summary>Counts one move and lets everything act that acts once a move.</summary>
    void TriggerMove();

    /// <summary>The player acts without a move: from now on the play counts.</summary>
    void MakeFirstMoveActions();
}
