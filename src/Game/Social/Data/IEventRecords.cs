namespace Dornapel.Game.Social.Data;

/// <summary>What teams need to know of the calendar of events. An event is named by its key, such as "TeamTournamentEvent".</summary>
public interface IEventRecords
{
    /// <summary>Whether a moment, in ticks, lies in the event's present round.</summary>
    bool CheckEvent_LastupdateTime(string eventName, long time);

    /// <summary>The days of one round.</summary>
    int GetEventInterval(string eventName);

    void DeleteEventKeys(string eventName, bool isDeleteClaimedrewards, bool hasDeleteRecord);
}
