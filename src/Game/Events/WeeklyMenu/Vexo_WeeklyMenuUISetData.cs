using Dornapel.Game.Events.Framework;
using Dornapel.Game.Foundation;

namespace Dornapel.Game.Events.WeeklyMenu;

/// <summary>The values of a challenge that its button and its panel show.</summary>
public sealed record Vexo_WeeklyMenuUISetData(
    EventsNames weeklyEventType, int progress, int target, bool isRewardClaimed, RewardList RewardData)
{
    public bool CanClaimReward => progress >= target && !isRewardClaimed;

    /// <summary>The filled share of the progress bar, from 0 to 1.</summary>
    public float Fill => target > 0 ? Math.Clamp((float)progress / target, 0, 1) : 0;

    /// <summary>The same values without the progress that was added last.</summary>
    public Vexo_WeeklyMenuUISetData Before(int added) => this with { progress = Math.Max(0, progress - added) };
}
