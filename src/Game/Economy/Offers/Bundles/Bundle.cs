using Dornapel.Game.AdsAnalytics;
using Dornapel.Game.Foundation;

namespace Dornapel.Game.Economy;

/// <param name="Name">The name in the statistics.</param>
public sealed record Bundle(MiscEvents Name, RewardList Rewards);
