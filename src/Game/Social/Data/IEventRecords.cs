namespace Dornapel.Game.Social.Data;

/// <summary>The periods and the stored records of events. An event is identified by its key, such as "TeamTournamentEvent".</summary>
public interface IEventRecords
{
    /// <summary>Whether a time, in ticks, lies in the event's current period.</summary>
    bool CheckEvent_LastupdateTime(string eventName, long time);

    /// <summary>The length of a period in days.</summary>
    int GetEventInterval(string eventName);

    /// <summary>Deletes the event's score.</summary>
    /// <param name="isDeleteClaimedrewards">Whether to forget the rank and the claimed rewards too.</param>
    /// <param name="hasDeleteRecord">Whether to delete the event's record too.</param>
    void DeleteEventKeys(string eventName, bool isDeleteClaimedrewards, bool hasDeleteRecord);
}
