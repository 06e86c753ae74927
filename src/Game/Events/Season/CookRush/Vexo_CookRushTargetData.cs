using Dornapel.Game.Foundation;

namespace Dornapel.Game.Events.Season;

/// <summary>One stage of the cook rush.</summary>
/// <param name="targetCount">The number of sweets to collect for this stage, on top of those for earlier stages.</param>
public sealed record Vexo_CookRushTargetData(int targetCount, RewardChestType santasFortuneEventChestType, RewardList eventReward)
{
    /// <summary>Sets only the picture: green sweets always count.</summary>
    public EventGoalTarget eventGoalTarget { get; init; } = EventGoalTarget.GreenCandy;
}
