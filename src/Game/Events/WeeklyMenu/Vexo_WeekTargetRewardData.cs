using Dornapel.Game.Events.Framework;
using Dornapel.Game.Foundation;

namespace Dornapel.Game.Events.WeeklyMenu;

/// <summary>The target and the rewards of a weekday's challenge.</summary>
/// <param name="WeekNumber">Nothing reads it.</param>
/// <param name="EventRunTimeInMinutes">The minute of the day until which levels count.</param>
public sealed record Vexo_WeekTargetRewardData(int WeekNumber, int TargetCount, int EventRunTimeInMinutes, RewardList Rewards)
{
    public IEnumerable<string> Faults(string at) =>
    [
        .. Check.AtLeast(TargetCount, 1, $"{at}, targetCount"),
        .. Check.Within(EventRunTimeInMinutes, 1, TimeSpan.MinutesPerDay, $"{at}, eventRunTimeInMinutes"),
        .. Rewards.Faults(at),
    ];
}
