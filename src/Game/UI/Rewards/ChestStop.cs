using Dornapel.Game.Foundation;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.UI;

/// <summary>A chest on a <see cref="ChestBar"/>.</summary>
/// <param name="Goal">The progress at which it is reached.</param>
/// <param name="Chest">Without one, the first reward itself stands on the bar.</param>
public sealed record ChestStop(int Goal, RewardList Rewards, RewardChestType? Chest = RewardChestType.BRONZE)
{
    /// <summary>Where it stands on the bar, from 0 to 1; without it, the chests stand evenly.</summary>
    public float? Place { get; init; }

    /// <summary>Stands under the rewards in its tooltip.</summary>
    public Words? Note { get; init; }

    /// <summary>The picture of a jar in the place of the chest. Its lid has the same name, with ".Lid".</summary>
    public string? Jar { get; init; }

    /// <summary>Pictures that spray out of a jar beside its rewards.</summary>
    public IReadOnlyList<string> Spills { get; init; } = [];
}
