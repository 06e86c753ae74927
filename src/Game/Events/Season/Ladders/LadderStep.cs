using Dornapel.Game.Foundation;

namespace Dornapel.Game.Events.Season;

/// <summary>One step of a <see cref="LadderEvent"/>.</summary>
/// <param name="Picture">The picture of what the step counts.</param>
/// <param name="Chest">The chest that holds the reward. Null for a single reward, which is shown itself.</param>
public sealed record LadderStep(string Picture, int Goal, RewardList Reward, RewardChestType? Chest)
{
    /// <summary>Makes a step with a chest for several rewards, and without one for a single reward.</summary>
    public static LadderStep Of(string picture, int goal, RewardList reward, RewardChestType chest) =>
        new(picture, goal, reward, reward.Count == 1 ? null : chest);
}
