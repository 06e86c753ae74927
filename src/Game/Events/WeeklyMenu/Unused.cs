using Dornapel.Game.Events.Framework;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.Events.WeeklyMenu;

// Members that nothing calls. The rest of each class is in its own file.

public sealed partial class Vexo_EventProgressAnimationView
{
    /// <summary>Shows the amount without a multiplier, and the goal's usual picture, at the middle of a node.</summary>
    public void OnPlayClaimAnimation(EventProgressData progress, Node target)
    {
        if (playAnimationOnTargets.Exists(entry => entry.eventGoalTargets.Contains(progress.SelectProgressType)))
            Rise(picture: null, progress, target.ToSurface(target.Size / 2));
    }
}

public sealed partial class Vexo_WeeklyMenuManager
{
    public Vexo_WeeklyMenuData? GetWeeklyEventDataOf(EventsNames name) =>
        weeklyEvents.FirstOrDefault(challenge => challenge.GetMyName() == name)?.weeklyEventData;
}
