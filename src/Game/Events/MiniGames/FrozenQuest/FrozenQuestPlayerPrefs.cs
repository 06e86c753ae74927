namespace Dornapel.Game.Events.MiniGames;

/// <summary>
/// One cycle of the quest, as it is stored. Times are ticks of the game's calendar, and 0 stands for a time that hasn't come yet.
/// </summary>
public sealed record FrozenQuestPlayerPrefs
{
    /// <summary>The start of the cycle. From then on, the player can start a match.</summary>
    public long frozenQuestStartTime { get; init; }

    public long frozenQuestEventMatchStartTime { get; init; }

    public int currentLevelStreak { get; init; }

    public long eventResultDeclareTime { get; init; }

    public int randomSeed { get; init; }

    /// <summary>Whether the match is won.</summary>
    public bool eventResult { get; init; }

    /// <summary>Whether the cycle is over, and the break before the next one has begun.</summary>
    public bool isEventFinished { get; init; }

    public long eventFinishTime { get; init; }
}
