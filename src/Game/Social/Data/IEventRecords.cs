namespace Dornapel.Game.Social.Data;

/// <summary>The questions that teams ask about events. An event is identified by its key, such as "TeamTournamentEvent".</summary>
public interface IEventRecords
{
    /// <summary>Whether a time, in ticks, lies in the event's current period.</summary>
    bool CheckEvent_LastupdateTime(string eventName, long time);

    /// <summary>The length of a period in days.</summary>
    int GetEventInterval(string eventName);

    void DeleteEventKeys(string eventName, bool isDeleteClaimedrewards, bool hasDeleteRecord);
}
