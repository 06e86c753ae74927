using Dornapel.Game.Foundation;

namespace Dornapel.Game.UI;

/// <summary>What a pack holds, on the pack's card: as many of its rewards as the card has room for, with their amounts in full.</summary>
public sealed partial class RewardGiver : RewardGrid
{
    /// <summary>The pack's name in the statistics.</summary>
    public string InAppName { get; init; } = "";

    /// <summary>All of them, shown or not.</summary>
    public RewardList Rewards { get; }

    public RewardGiver(Ui ui, RewardList rewards, int slots, float size = 120, int perRow = 4)
        : base(ui, [.. rewards.Take(slots)], size, perRow) => Rewards = rewards;
}
