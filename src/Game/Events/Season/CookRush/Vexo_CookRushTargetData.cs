using Dornapel.Game.Foundation;

namespace Dornapel.Game.Events.Season;

/// <summary>One stage of the cook rush.</summary>
/// <param name="targetCount">On top of the stages before it.</param>
public sealed record Vexo_CookRushTargetData(int targetCount, RewardChestType santasFortuneEventChestType, RewardList eventReward)
{
    /// <summary>Only chooses the picture: it is always green candies that count.</summary>
    public EventGoalTarget eventGoalTarget { get; init; } = EventGoalTarget.GreenCandy;
}
