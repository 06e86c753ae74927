using Dornapel.Game.Foundation;
using Dornapel.Game.UI;

namespace Dornapel.Game.Events.Season;

/// <summary>One step of the booster feast.</summary>
/// <param name="targetType">Sets only the picture and the help.</param>
/// <param name="chestType">The chest for a step with several rewards.</param>
public sealed record CollectionStepInfo(EventGoalTarget targetType, int targetCount, RewardChestType chestType, RewardList reward)
{
    public LadderStep ToStep() => LadderStep.Of(SpriteCollection.PictureOf(targetType), targetCount, reward, chestType);
}
