namespace Dornapel.Game.Events.Season;

/// <summary>The state of a cook rush.</summary>
public enum SantaFortuneEventState
{
    NOT_ACTIVE = 0,
    ACTIVE_PROGRESS_COLLECTION_PERIOD = 1,
    ACTIVE_REWARD_COLLECTION_PERIOD = 2,
}
