using Dornapel.Game.PlayerData;

namespace Dornapel.Game.Events.MiniGames;

/// <summary>The three windows of a cycle: to start a match in, to finish it in, and the break. Each is null while it has no end.</summary>
public sealed class FrozenQuestEventTimeHandler(FrozenQuestEvent quest)
{
    public DateTime? GetEventStartDateTime => After(Record?.frozenQuestStartTime, 0);

    public DateTime? GetEventEndDateTime => After(Record?.frozenQuestStartTime, quest.Data.EventTotalRunTimeInMinutes);

    public DateTime? EventMatchEndDateTime => After(Record?.frozenQuestEventMatchStartTime, quest.Data.EventTotalRunTimeInMinutes);

    public DateTime? BreakEnd => After(Record?.eventFinishTime, quest.Data.EventBreakInMinutes);

    public bool IsInActiveTimer => BreakEnd is null && Now < GetEventEndDateTime;

    public bool IsInRunTimer => BreakEnd is null && Now < EventMatchEndDateTime;

    public bool IsInHaltTimer => Now < BreakEnd;

    public bool IsEventUnlocked => quest.Timer.IsEventIsUnlocked;

    public bool IsEventUnlockedAndActive => IsEventUnlocked && (IsInActiveTimer || IsInRunTimer);

    private FrozenQuestPlayerPrefs? Record => quest.FrozenQuestPlayerPrefs;

    private DateTime Now => quest.Game.Calendar.Now;

    /// <summary>Opens the next cycle when the last is over. A prize waits for its winner, however late he comes.</summary>
    public void OnCheckForFrozenQuestEventInitialize()
    {
        if (IsEventUnlocked && !IsEventUnlockedAndActive && !IsInHaltTimer && !quest.CanPlayEventWinAnimation) quest.OnFirstInitialize();
    }

    public void DebugStartAndEndDates() => quest.Game.Log.Info($"Frozen quest: from {GetEventStartDateTime:u} to {GetEventEndDateTime:u}");

    // What began far ahead did so under a clock that was set wrong. It counts as long over, or the lake would stay shut until then.
    private DateTime? After(long? ticks, int minutes) => ticks is not > 0 ? null
        : ticks > (Now + Timers.Longest).Ticks ? DateTime.UnixEpoch
        : new DateTime(ticks.Value, DateTimeKind.Utc).AddMinutes(minutes);
}
