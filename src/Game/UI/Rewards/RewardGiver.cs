using Dornapel.Game.Foundation;

namespace Dornapel.Game.UI;

/// <summary>The rewards on the card of a pack: as many as the card has room for.</summary>
public sealed partial class RewardGiver : RewardGrid
{
    /// <summary>The pack's name in the statistics.</summary>
    public string InAppName { get; init; } = "";

    /// <summary>All rewards of the pack, even those that aren't shown.</summary>
    public RewardList Rewards { get; }

    public RewardGiver(Ui ui, RewardList rewards, int slots, float size = 120, int perRow = 4)
        : base(ui, [.. rewards.Take(slots)], size, perRow) => Rewards = rewards;
}
