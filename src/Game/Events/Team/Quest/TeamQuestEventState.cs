namespace Dornapel.Game.Events.Team;

public enum TeamQuestEventState
{
    NOT_ACTIVE = 0,
    ACTIVE_AND_RUNNING = 1,

    /// <summary>The period is over, and rewards are waiting.</summary>
    QUEST_RESULT = 2,
    EVENT_FINISHED = 3,
}
