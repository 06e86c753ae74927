using System.Globalization;
using Dornapel.Game.PlayerData;
using Dornapel.Platform.Storage;

namespace Dornapel.Game.Social.Data;

/// <summary>
/// The values that this device last wrote to the player's record. If the store still has the same value, it is not written again: the
/// record may have a newer one from another of the player's devices. Each field has a version, which every change raises. So values from
/// before a server was restored are recognised, and don't replace newer ones.
/// </summary>
internal sealed class LastWritten
{
    private const string Key = "SaidInRecord", Record = nameof(Record);

    private readonly SPrefs prefs;
    private readonly Dictionary<string, string> before = [];
    private readonly Dictionary<string, string> now;
    private readonly Dictionary<string, int> versionsThere;
    private readonly Dictionary<string, int> versions = [];

    /// <param name="host">The server's name. Each host has its own record.</param>
    public LastWritten(SPrefs prefs, string host, LBUserDetail user)
    {
        this.prefs = prefs;
        now = new() { [Record] = $"{host} {user.ID}" };
        versionsThere = JsonForms.Stored.Read<Dictionary<string, int>>(user.FieldVersions) ?? [];
        // A record without a level was deleted. The old values no longer apply to it.
        if (user.ReachLevel > 0 && prefs.GetRecord<Dictionary<string, string>>(Key) is { } said
            && said.GetValueOrDefault(Record) == now[Record]) before = said;
    }

    /// <summary>The versions to write to the record, after all fields were compared.</summary>
    public string Versions => versions.Count == 0 ? "" : JsonForms.Stored.Write(versions);

    /// <summary>Whether the record has an older version of the field than this device has written or seen.</summary>
    public bool IsOutdated(string field) => VersionHere(field) > versionsThere.GetValueOrDefault(field);

    /// <param name="day">The current day, for passes. They expire, so the store's value counts anew each day.</param>
    /// <returns>The value for the record: the store's if it has changed or the record's is outdated, or else the record's own.</returns>
    public T Of<T>(string field, T mine, T there, long? day = null) where T : IConvertible
    {
        now[field] = mine.ToString(CultureInfo.InvariantCulture) + day;
        var hasChanged = before.GetValueOrDefault(field) != now[field];
        var version = Math.Max(VersionHere(field), versionsThere.GetValueOrDefault(field));
        if (hasChanged && !Equals(mine, there)) version++;
        if (version > 0)
        {
            versions[field] = version;
            now[VersionOf(field)] = version.ToString(CultureInfo.InvariantCulture);
        }
        return hasChanged || IsOutdated(field) ? mine : there;
    }

    /// <summary>
    /// Like <c>Of</c>, for a setting that the player has chosen. If the record's value wins, it is also copied to the store. Otherwise a
    /// later choice on this device could look unchanged.
    /// </summary>
    /// <param name="key">The key in the store.</param>
    public T OfChoice<T>(string key, T mine, T there) where T : IConvertible
    {
        var chosen = Of(key, mine, there);
        if (Equals(chosen, mine)) return mine;
        new SaveRow(key, chosen).Put(prefs, chosen);
        return Of(key, chosen, chosen);
    }

    /// <summary>
    /// Like <c>Of</c>, for the level. If both devices have won levels, the higher one counts. A level that is lower than before belongs to
    /// another save.
    /// </summary>
    public int OfLevel(int mine, LBUserDetail user)
    {
        var there = Of(nameof(user.ReachLevel), mine, user.ReachLevel);
        return int.TryParse(before.GetValueOrDefault(nameof(user.ReachLevel)), CultureInfo.InvariantCulture, out var last) && mine > last
            ? Math.Max(mine, user.Known(nameof(user.ReachLevel)) as int? ?? 0) : there;
    }

    /// <summary>Remembers the values, once they are written to the record.</summary>
    public void Keep()
    {
        if (now.Count != before.Count || now.Except(before).Any()) prefs.SetRecord(Key, now);
    }

    private static string VersionOf(string field) => $"{field} version";

    private int VersionHere(string field) =>
        int.TryParse(before.GetValueOrDefault(VersionOf(field)), CultureInfo.InvariantCulture, out var version) ? version : 0;
}
