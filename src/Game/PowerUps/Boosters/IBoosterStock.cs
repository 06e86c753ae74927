using Dornapel.Game.Foundation;

namespace Dornapel.Game.PowerUps;

/// <summary>The boosters that somebody may use up.</summary>
public interface IBoosterStock
{
    int Count(Match3BoosterType type);

    /// <summary>Whether its owner has come far enough to use this kind.</summary>
    bool IsUnlocked(Match3BoosterType type) => true;

    /// <summary>Takes one for good. False when there is none.</summary>
    bool Take(Match3BoosterType type);
}
