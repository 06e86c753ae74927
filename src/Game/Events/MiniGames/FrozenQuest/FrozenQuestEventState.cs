namespace Dornapel.Game.Events.MiniGames;

public enum FrozenQuestEventState
{
    NONE = 0,
    READY_TO_START_EVENT = 1,
    EVENT_ONGOING = 2,

    /// <summary>The match is won or lost, and the player has yet to see the result.</summary>
    EVENT_RESULT_DECLARED = 3,

    /// <summary>The break before the next quest is running.</summary>
    EVENT_FINISHED = 4,
}
