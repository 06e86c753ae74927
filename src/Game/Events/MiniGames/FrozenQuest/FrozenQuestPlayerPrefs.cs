namespace Dornapel.Game.Events.MiniGames;

/// <summary>
/// One cycle of the quest, as it is stored. Times are ticks of the game's calendar, and 0 stands for a time that hasn't come yet.
/// </summary>
public sealed record FrozenQuestPlayerPrefs
{
    public long frozenQuestStartTime { get; init; }

    public long frozenQuestEventMatchStartTime { get; init; }

    public int currentLevelStreak { get; init; }

    public long eventResultDeclareTime { get; init; }

    public int randomSeed { get; init; }

    /// <summary>Whether the match is won.</summary>
    public bool eventResult { get; init; }

    public bool isEventFinished { get; init; }

    public long eventFinishTime { get; init; }
}
