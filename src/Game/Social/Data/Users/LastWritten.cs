using System.Globalization;
using Dornapel.Game.PlayerData;
using Dornapel.Platform.Storage;

namespace Dornapel.Game.Social.Data;

/// <summary>
/// The values that this device last wrote to the player's record. A value that hasn't changed in the save since then is not written again,
/// because the record may have a newer one from another of the player's devices. The record also has the time of each field's last change.
/// So when a server is restored from a backup, its old values don't replace newer ones.
/// </summary>
internal sealed class LastWritten
{
    private const string Key = "SaidInRecord";

    /// <summary>The entry with the host and the id of the record to which the values were written.</summary>
    private const string Record = nameof(Record);

    private readonly SocialData social;
    private readonly Dictionary<string, string> oldValues = [];
    private readonly Dictionary<string, string> newValues;
    private readonly Dictionary<string, long> timesThere;
    private readonly Dictionary<string, long> times = [];

    /// <param name="user">The record as it is in the cloud.</param>
    public LastWritten(SocialData social, LBUserDetail user)
    {
        this.social = social;
        // Each host has its own record.
        newValues = new() { [Record] = $"{social.Game.Cloud.HostName} {user.ID}" };
        timesThere = JsonForms.Stored.Read<Dictionary<string, long>>(user.FieldTimes) ?? [];
        // A record without a level was deleted. The old values no longer apply to it.
        if (user.ReachLevel > 0 && social.Prefs.GetRecord<Dictionary<string, string>>(Key) is { } stored
            && stored.GetValueOrDefault(Record) == newValues[Record]) oldValues = stored;
    }

    /// <summary>The time of each field's last change, for the record. Complete once all fields are compared.</summary>
    public string Times => times.Count == 0 ? "" : JsonForms.Stored.Write(times);

    /// <summary>Whether the record has an older value of the field than this device has written or seen.</summary>
    public bool IsOutdated(string field) => TimeHere(field) > timesThere.GetValueOrDefault(field);

    /// <summary>Whether this is the value that the device last wrote.</summary>
    public bool Has(string field, string value) => oldValues.GetValueOrDefault(field) == value;

    /// <param name="day">The current day, if the value can expire. The save's value then counts as changed each day.</param>
    /// <returns><paramref name="mine"/> if it has changed or the record is outdated, and otherwise <paramref name="there"/>.</returns>
    public T Of<T>(string field, T mine, T there, long? day = null) where T : IConvertible
    {
        newValues[field] = mine.ToString(CultureInfo.InvariantCulture) + day;
        var hasChanged = oldValues.GetValueOrDefault(field) != newValues[field];
        var time = Math.Max(TimeHere(field), timesThere.GetValueOrDefault(field));
        if (hasChanged && !Equals(mine, there)) time = Math.Max(time + 1, social.Now);
        if (time > 0)
        {
            times[field] = time;
            newValues[TimeOf(field)] = time.ToString(CultureInfo.InvariantCulture);
        }
        return hasChanged || IsOutdated(field) ? mine : there;
    }

    /// <summary>
    /// Like <c>Of</c>, for a setting that the player has chosen. If the record's value wins, it is also copied to the save.
    /// </summary>
    /// <param name="key">The key in the save.</param>
    public T OfChoice<T>(string key, T mine, T there) where T : IConvertible
    {
        var chosen = Of(key, mine, there);
        if (Equals(chosen, mine)) return mine;
        social.Prefs.InOneWrite(() =>
        {
            new SaveRow(key, chosen).Put(social.Prefs, chosen);
            // Marks the value as known, or the next comparison would take it for a choice on this device.
            oldValues[key] = chosen.ToString(CultureInfo.InvariantCulture);
            social.Prefs.SetRecord(Key, oldValues);
        });
        // The first call has noted the save's old value. This one notes the new value.
        return Of(key, chosen, chosen);
    }

    /// <summary>
    /// Like <c>Of</c>, for the level. If this device has won levels since it last wrote the record, the higher of the two levels counts. If
    /// its level has fallen since then, the player has changed to another save, and that save's level replaces the record's.
    /// </summary>
    public int OfLevel(int mine, int there)
    {
        const string field = nameof(LBUserDetail.ReachLevel);
        var level = Of(field, mine, there);
        return int.TryParse(oldValues.GetValueOrDefault(field), CultureInfo.InvariantCulture, out var last) && mine > last
            ? Math.Max(mine, there) : level;
    }

    /// <summary>Remembers the values, once they are written to the record.</summary>
    public void Remember()
    {
        if (newValues.Count != oldValues.Count || newValues.Except(oldValues).Any()) social.Prefs.SetRecord(Key, newValues);
    }

    private static string TimeOf(string field) => $"{field} time";

    private long TimeHere(string field) =>
        long.TryParse(oldValues.GetValueOrDefault(TimeOf(field)), CultureInfo.InvariantCulture, out var time) ? time : 0;
}
