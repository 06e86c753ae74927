using Dornapel.Game.Foundation;

namespace Dornapel.Game.UI;

/// <summary>A chest on a <see cref="ChestBar"/>.</summary>
/// <param name="Goal">The progress at which it is reached.</param>
/// <param name="Chest">Without one, the first reward itself stands on the bar.</param>
public sealed record ChestStop(int Goal, RewardList Rewards, RewardChestType? Chest = RewardChestType.BRONZE);
