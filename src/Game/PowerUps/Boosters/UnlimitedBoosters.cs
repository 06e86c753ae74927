using Dornapel.Game.Foundation;

namespace Dornapel.Game.PowerUps;

/// <summary>For plays that cost nothing: robots, tests, the editor.</summary>
public sealed class UnlimitedBoosters : IBoosterStock
{
    public int Count(Match3BoosterType type) => int.MaxValue;

    public bool Take(Match3BoosterType type) => true;
}
