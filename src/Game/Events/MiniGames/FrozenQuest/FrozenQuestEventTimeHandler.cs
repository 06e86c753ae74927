using Dornapel.Game.PlayerData;

namespace Dornapel.Game.Events.MiniGames;

/// <summary>The three windows of a cycle: to start a match in, to finish it in, and the break. Each is null while it has no end.</summary>
public sealed class FrozenQuestEventTimeHandler(FrozenQuestEvent frozenQuestEvent)
{
    public DateTime? GetEventStartDateTime => After(Record?.frozenQuestStartTime, 0);

    public DateTime? GetEventEndDateTime =>
        After(Record?.frozenQuestStartTime, frozenQuestEvent.frozenQuestData.EventTotalRunTimeInMinutes);

    public DateTime? EventMatchEndDateTime =>
        After(Record?.frozenQuestEventMatchStartTime, frozenQuestEvent.frozenQuestData.EventTotalRunTimeInMinutes);

    public DateTime? BreakEnd => After(Record?.eventFinishTime, frozenQuestEvent.frozenQuestData.EventBreakInMinutes);

    public bool IsInActiveTimer => BreakEnd is null && Now < GetEventEndDateTime;

    public bool IsInRunTimer => BreakEnd is null && frozenQuestEvent.IsEventRuntime;

    public bool IsInHaltTimer => Now < BreakEnd;

    public bool IsEventUnlocked => frozenQuestEvent.Timer.IsEventIsUnlocked;

    public bool IsEventUnlockedAndActive => IsEventUnlocked && (IsInActiveTimer || IsInRunTimer);

    private FrozenQuestPlayerPrefs? Record => frozenQuestEvent.FrozenQuestPlayerPrefs;

    private DateTime Now => frozenQuestEvent.Game.Calendar.Now;

    /// <summary>Opens the next cycle when the last is over. A prize waits for its winner, however late he comes.</summary>
    public void OnCheckForFrozenQuestEventInitialize()
    {
        if (IsEventUnlocked && !IsEventUnlockedAndActive && !IsInHaltTimer && !frozenQuestEvent.CanPlayEventWinAnimation)
            frozenQuestEvent.OnFirstInitialize();
    }

    public void DebugStartAndEndDates() =>
        frozenQuestEvent.Game.Log.Info($"Frozen quest: from {GetEventStartDateTime:u} to {GetEventEndDateTime:u}");

    // What began far ahead did so under a clock that was set wrong. It counts as long over, or the lake would stay shut until then.
    private DateTime? After(long? ticks, int minutes) => ticks is not > 0 ? null
        : ticks > (Now + Timers.Longest).Ticks ? DateTime.UnixEpoch
        : new DateTime(ticks.Value, DateTimeKind.Utc).AddMinutes(minutes);
}
