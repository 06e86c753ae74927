using System.Globalization;
using Dornapel.Game.PlayerData;

namespace Dornapel.Game.Social.Data;

/// <summary>
/// The values that this device last wrote to the player's record. If the store still has the same value, it is not written again: the
/// record may have a newer one from another of the player's devices.
/// </summary>
internal sealed class LastWritten
{
    private const string Key = "SaidInRecord", Record = nameof(Record);

    private readonly SPrefs prefs;
    private readonly Dictionary<string, string> before = [];
    private readonly Dictionary<string, string> now;

    /// <param name="host">The server's name. Each host has its own record.</param>
    public LastWritten(SPrefs prefs, string host, LBUserDetail user)
    {
        this.prefs = prefs;
        now = new() { [Record] = $"{host} {user.ID}" };
        // A record without a level was deleted. The old values no longer apply to it.
        if (user.ReachLevel > 0 && prefs.GetRecord<Dictionary<string, string>>(Key) is { } said
            && said.GetValueOrDefault(Record) == now[Record]) before = said;
    }

    /// <returns>The value for the record: the store's if it has changed, or else the record's own.</returns>
    public T Of<T>(string field, T mine, T there) where T : IConvertible
    {
        now[field] = mine.ToString(CultureInfo.InvariantCulture);
        return before.GetValueOrDefault(field) == now[field] ? there : mine;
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
}
