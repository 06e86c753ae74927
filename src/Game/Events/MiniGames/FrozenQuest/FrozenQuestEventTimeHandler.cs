using Dornapel.Game.PlayerData;

namespace Dornapel.Game.Events.MiniGames;

/// <summary>
/// The times of a cycle's three periods: one to start a match, one to finish it, and a break. The end of a period is null until that
/// period begins.
/// </summary>
public sealed class FrozenQuestEventTimeHandler(FrozenQuestEvent frozenQuestEvent)
{
    public DateTime? GetEventStartDateTime => After(Record?.frozenQuestStartTime, minutes: 0);

    /// <summary>The end of the time to start a match.</summary>
    public DateTime? GetEventEndDateTime =>
        After(Record?.frozenQuestStartTime, frozenQuestEvent.frozenQuestData.EventTotalRunTimeInMinutes);

    public DateTime? EventMatchEndDateTime =>
        After(Record?.frozenQuestEventMatchStartTime, frozenQuestEvent.frozenQuestData.EventTotalRunTimeInMinutes);

    public DateTime? BreakEnd => After(Record?.eventFinishTime, frozenQuestEvent.frozenQuestData.EventBreakInMinutes);

    /// <summary>Whether the period to start a match is running.</summary>
    public bool IsInActiveTimer => BreakEnd is null && Now < GetEventEndDateTime;

    /// <summary>Whether the period to finish the match is running.</summary>
    public bool IsInRunTimer => BreakEnd is null && frozenQuestEvent.IsEventRuntime;

    /// <summary>Whether the break is running.</summary>
    public bool IsInHaltTimer => Now < BreakEnd;

    public bool IsEventUnlocked => frozenQuestEvent.Timer.IsEventIsUnlocked;

    public bool IsEventUnlockedAndActive => IsEventUnlocked && (IsInActiveTimer || IsInRunTimer);

    private FrozenQuestPlayerPrefs? Record => frozenQuestEvent.FrozenQuestPlayerPrefs;

    private DateTime Now => frozenQuestEvent.Game.Calendar.Now;

    /// <summary>Opens the next cycle once the last one is over and no prize is waiting for the player.</summary>
    public void OnCheckForFrozenQuestEventInitialize()
    {
        if (IsEventUnlocked && !IsEventUnlockedAndActive && !IsInHaltTimer && !frozenQuestEvent.CanPlayEventWinAnimation)
            frozenQuestEvent.OnFirstInitialize();
    }

    public void DebugStartAndEndDates() =>
        frozenQuestEvent.Game.Log.Info($"Frozen quest: from {GetEventStartDateTime:u} to {GetEventEndDateTime:u}");

    private DateTime? After(long? ticks, int minutes)
    {
        if (ticks is null or <= 0) return null;
        // A time far in the future was stored while the clock was wrong. It counts as long past, or its period would last until then.
        if (ticks > (Now + Timers.Longest).Ticks) return DateTime.UnixEpoch;
        return new DateTime(ticks.Value, DateTimeKind.Utc).AddMinutes(minutes);
    }
}
