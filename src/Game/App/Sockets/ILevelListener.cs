using Dornapel.Game.Board;
using Dornapel.Game.Foundation;
using Dornapel.Game.Levels;

namespace Dornapel.Game.App;

/// <summary>Hears how the player's levels go. A listener that fails costs only itself.</summary>
public interface ILevelListener
{
    void LevelStarted(int level)
    {
    }

    void DropDestroyed(DropItemType drop)
    {
    }

    void BoosterUsed(Match3BoosterType booster)
    {
    }

    /// <summary>Called inside the write that stores the result: book here, and show on coming home.</summary>
    void LevelEnded(int level, LevelResultType result)
    {
    }
}
