using Dornapel.Game.Events.Framework;

namespace Dornapel.Game.Events.WeeklyMenu;

public enum WeeklyEventState
{
    NOT_ACTIVE = 0,
    ACTIVE_PROGRESS_COLLECTION_PERIOD = 1,

    /// <summary>The rest of the day: levels no longer count, but a reward can still be claimed.</summary>
    ACTIVE_REWARD_COLLECTION_PERIOD = 2,
}
