using Dornapel.Game.Board;
using Dornapel.Game.Engine;
using Dornapel.Game.Foundation;

namespace Dornapel.Game.App;

/// <summary>
/// Hears how the player's levels go; plays that cost nothing are not told. It books, and shows on coming home. A listener that fails
/// costs only itself.
/// </summary>
public interface ILevelListener
{
    /// <summary>Called inside the write that takes the life.</summary>
    void LevelStarted(int level)
    {
    }

    /// <summary>Also a special sweet that goes off, and both of a combination; not a rocket that is fired on its own.</summary>
    void DropDestroyed(DropItemType drop)
    {
    }

    /// <summary>One was taken from the player's stock.</summary>
    void BoosterUsed(Match3BoosterType booster)
    {
    }

    /// <summary>A special sweet has appeared, or lay on the board from the start.</summary>
    void PowerUpCreated(DropItemType type)
    {
    }

    /// <summary>A special sweet went off by itself.</summary>
    void PowerUpFired(DropItemType type)
    {
    }

    /// <summary>One special sweet went off, or two together.</summary>
    void SwapMade(SwapType swap)
    {
    }

    /// <summary>A rainbow takes so many squares.</summary>
    void MultiColorBoosterUsed(SwapType swap, int squares)
    {
    }

    /// <summary>Called inside the write that stores the result; for a win, at the moment the last goal is met.</summary>
    void LevelEnded(LevelOutcome outcome)
    {
    }

    /// <summary>The board of a won level has come to rest. What it destroyed since the win can be booked now, inside one write.</summary>
    void FireworksEnded()
    {
    }

    /// <summary>In place of a result: the board got stuck, and the play does not count.</summary>
    void LevelVoided()
    {
    }
}
