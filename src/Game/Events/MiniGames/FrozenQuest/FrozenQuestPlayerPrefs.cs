namespace Dornapel.Game.Events.MiniGames;

/// <summary>One cycle of the quest, as it is stored. Times are ticks of the game's calendar; 0 is not yet.</summary>
public sealed record FrozenQuestPlayerPrefs
{
    public long frozenQuestStartTime { get; init; }

    public long frozenQuestEventMatchStartTime { get; init; }

    public int currentLevelStreak { get; init; }

    public long eventResultDeclareTime { get; init; }

    public int randomSeed { get; init; }

    /// <summary>The match is won.</summary>
    public bool eventResult { get; init; }

    public bool isEventFinished { get; init; }

    public long eventFinishTime { get; init; }
}
