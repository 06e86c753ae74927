using Dornapel.Game.Foundation;
using Dornapel.Game.UI;

namespace Dornapel.Game.Events.Season;

/// <summary>One step of the booster feast.</summary>
/// <param name="targetType">
/// Sets the picture and the help, but not what counts: that is always blue sweets. Surplus points count for the next step only if it has
/// the same type.
/// </param>
/// <param name="chestType">The chest for a step with several rewards.</param>
public sealed record CollectionStepInfo(EventGoalTarget targetType, int targetCount, RewardChestType chestType, RewardList reward)
{
    public LadderStep ToStep() => LadderStep.Of(SpriteCollection.PictureOf(targetType), targetCount, reward, chestType);
}
