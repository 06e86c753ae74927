/*
 * Holds the free coins and the hours between claims, which must lie between 0.01 and 1000.
 */
using Dornapel.Game.Foundation;

namespace Dornapel.Game.Economy;

public sealed record FreeCoinsData(float RefreshTimeInHours, RewardList Rewards) : IFigures
{
    public static string File => "free-coins.json";

    public IEnumerable<string> Faults() =>
        [.. Check.Within(RefreshTimeInHours, 0.01, 1000, "refreshTimeInHours"), .. Rewards.Faults("rewards")];
}
