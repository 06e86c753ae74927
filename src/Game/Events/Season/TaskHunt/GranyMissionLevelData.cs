using Dornapel.Game.Board;
using Dornapel.Game.Foundation;

namespace Dornapel.Game.Events.Season;

/// <summary>One task of the hunt.</summary>
public sealed record GranyMissionLevelData(DropItemType targetType, int targetAmount, RewardList reward)
{
    public LadderStep ToStep()
    {
        // Rockets of both directions share one picture.
        var pictured = targetType == DropItemType.RocketVertical ? DropItemType.RocketHorizontal : targetType;
        // The hunt's own screens show a gift box for several rewards, so the kind of chest makes no difference.
        return LadderStep.Of($"drops/{pictured}", targetAmount, reward, chest: default);
    }

    public IEnumerable<string> Faults(string place)
    {
        var canBeHunted = targetType.GetNameFromDropType() != "-";
        if (!canBeHunted) yield return $"{place}: {targetType} can't be hunted. Take a colour or a special sweet.";
        foreach (var fault in Check.AtLeast(targetAmount, 1, $"{place}: targetAmount").Concat(reward.Faults(place))) yield return fault;
    }
}
