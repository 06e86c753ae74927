using Dornapel.Game.Events.Framework;
using Dornapel.Game.Foundation;

namespace Dornapel.Game.Events.WeeklyMenu;

/// <summary>What a weekday's challenge asks and pays in a week.</summary>
/// <param name="EventRunTimeInMinutes">So long after midnight levels count.</param>
public sealed record Vexo_WeekTargetRewardData(int WeekNumber, int TargetCount, int EventRunTimeInMinutes, RewardList Rewards)
{
    public IEnumerable<string> Faults(string at) =>
    [
        .. Check.AtLeast(TargetCount, 1, $"{at}, targetCount"),
        .. Check.Within(EventRunTimeInMinutes, 1, TimeSpan.MinutesPerDay, $"{at}, eventRunTimeInMinutes"),
        .. Rewards.Faults(at),
    ];
}
