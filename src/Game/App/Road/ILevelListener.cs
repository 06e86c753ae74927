using Dornapel.Game.Board;
using Dornapel.Game.Engine;
using Dornapel.Game.Foundation;

namespace Dornapel.Game.App;

/// <summary>
/// Receives the events of the campaign's levels, but not of trials by designers and testers. A listener should only store results, and
/// show them on the home screen. If it throws, the other listeners aren't affected.
/// </summary>
public interface ILevelListener
{
    /// <summary>Called inside the write that takes the life.</summary>
    void LevelStarted(int level)
    {
    }

    /// <summary>
    /// Called for each sweet that is destroyed. That includes a special sweet that goes off, and both sweets of a combination, but not a
    /// rocket that goes off without a partner.
    /// </summary>
    void DropDestroyed(DropItemType drop)
    {
    }

    /// <summary>Called when the player uses a booster of their own.</summary>
    void BoosterUsed(Match3BoosterType booster)
    {
    }

    /// <summary>Called for each special sweet that is made, and for those on the board at the start.</summary>
    void PowerUpCreated(DropItemType type)
    {
    }

    /// <summary>Called for a special sweet that goes off without a partner.</summary>
    void PowerUpFired(DropItemType type)
    {
    }

    /// <summary>Called when one special sweet goes off, or two together.</summary>
    void SwapMade(SwapType swap)
    {
    }

    /// <param name="squares">The number of squares that the rainbow destroys.</param>
    void MultiColorBoosterUsed(SwapType swap, int squares)
    {
    }

    /// <summary>Called inside the write that stores the result. A win is reported as soon as the last goal is reached.</summary>
    void LevelEnded(LevelOutcome outcome)
    {
    }

    /// <summary>
    /// Called when the board has come to rest after a win, inside one write. Whatever was destroyed since the win can be stored now.
    /// </summary>
    void FireworksEnded()
    {
    }

    /// <summary>Called instead of <see cref="LevelEnded"/> if the board got stuck and the level doesn't count.</summary>
    void LevelVoided()
    {
    }
}
