using Dornapel.Game.Foundation;

namespace Dornapel.Game.Events.Season;

/// <summary>One rung of a <see cref="LadderEvent"/>.</summary>
/// <param name="Picture">Of what it asks for.</param>
/// <param name="Chest">How its reward looks while it is shut. Null: a single reward shows itself.</param>
public sealed record LadderStep(string Picture, int Goal, RewardList Reward, RewardChestType? Chest)
{
    /// <summary>Several rewards are packed into a chest, a single one is not.</summary>
    public static LadderStep Of(string picture, int goal, RewardList reward, RewardChestType chest) =>
        new(picture, goal, reward, reward.Count == 1 ? null : chest);
}
