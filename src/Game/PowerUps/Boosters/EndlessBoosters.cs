using Dornapel.Game.Foundation;

namespace Dornapel.Game.PowerUps;

/// <summary>For plays that nobody pays for: robots, tests, the editor.</summary>
public sealed class EndlessBoosters : IBoosterStock
{
    public int Count(Match3BoosterType type) => int.MaxValue;

    public bool Take(Match3BoosterType type) => true;
}
