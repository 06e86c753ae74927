using Dornapel.Game.Foundation;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.UI;

/// <summary>A chest on a <see cref="ChestBar"/>.</summary>
/// <param name="Goal">The progress at which the chest is reached.</param>
/// <param name="Chest">Without a chest, the bar shows the first reward itself.</param>
public sealed record ChestStop(int Goal, RewardList Rewards, RewardChestType? Chest = RewardChestType.BRONZE)
{
    /// <summary>The place on the bar, from 0 to 1. By default, the chests are evenly spaced.</summary>
    public float? Place { get; init; }

    /// <summary>A text under the rewards in the tooltip.</summary>
    public Words? Note { get; init; }

    /// <summary>The picture of a jar that replaces the chest. The picture of its lid has the same name, with ".Lid".</summary>
    public string? Jar { get; init; }

    /// <summary>Pictures that spray out of a jar together with its rewards.</summary>
    public IReadOnlyList<string> Spills { get; init; } = [];
}
