using Dornapel.Game.Foundation;

namespace Dornapel.Game.PowerUps;

/// <summary>The boosters that somebody may use up.</summary>
public interface IBoosterStock
{
    int Count(Match3BoosterType type);

    /// <summary>Takes one for good. False when there is none.</summary>
    bool Take(Match3BoosterType type);
}
