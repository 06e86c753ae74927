using Dornapel.Game.Foundation;
using Dornapel.Game.UI;

namespace Dornapel.Game.Events.Season;

/// <summary>One step of the booster feast.</summary>
/// <param name="targetType">Only chooses the picture and the help.</param>
/// <param name="chestType">Holds a reward of several things.</param>
public sealed record CollectionStepInfo(EventGoalTarget targetType, int targetCount, RewardChestType chestType, RewardList reward)
{
    public LadderStep ToStep() => LadderStep.Of(SpriteCollection.PictureOf(targetType), targetCount, reward, chestType);
}
