using Dornapel.Game.Foundation;

namespace Dornapel.Game.PowerUps;

/// <summary>The boosters that can be used up in a play.</summary>
public interface IBoosterStock
{
    int Count(Match3BoosterType type);

    /// <summary>Whether the player has come far enough to use this kind.</summary>
    bool IsUnlocked(Match3BoosterType type) => true;

    /// <summary>Uses up one booster of this kind. Returns false if there is none.</summary>
    bool Take(Match3BoosterType type);
}
