using Dornapel.Game.Foundation;
using Dornapel.Game.PowerUps;

namespace Dornapel.Tests.PowerUps;

/// <summary>A stock with the same number of each kind of booster.</summary>
internal sealed class CountedBoosters(int count) : IBoosterStock
{
    public List<Match3BoosterType> Taken { get; } = [];

    public int Count(Match3BoosterType type) => count - Taken.Count(taken => taken == type);

    public bool Take(Match3BoosterType type)
    {
        if (Count(type) <= 0) return false;
        Taken.Add(type);
        return true;
    }
}
