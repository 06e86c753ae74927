using System.Globalization;
using Dornapel.Game.PlayerData;

namespace Dornapel.Game.Social.Data;

/// <summary>
/// What this device has last brought into the player's record. What its store has not changed since is no news: the record may have
/// something newer, from another device of his.
/// </summary>
internal sealed class LastSaid
{
    private const string Key = "SaidInRecord", Record = nameof(Record);

    private readonly SPrefs prefs;
    private readonly Dictionary<string, string> before = [];
    private readonly Dictionary<string, string> now;

    /// <param name="host">Each has a record of its own.</param>
    public LastSaid(SPrefs prefs, string host, LBUserDetail user)
    {
        this.prefs = prefs;
        now = new() { [Record] = $"{host} {user.ID}" };
        // One without a level is what a deletion has left, which may yet fail.
        if (user.ReachLevel > 0 && prefs.GetRecord<Dictionary<string, string>>(Key) is { } said
            && said.GetValueOrDefault(Record) == now[Record]) before = said;
    }

    /// <returns>What the record is to say.</returns>
    public T Of<T>(string field, T mine, T there) where T : IConvertible
    {
        now[field] = mine.ToString(CultureInfo.InvariantCulture);
        return before.GetValueOrDefault(field) == now[field] ? there : mine;
    }

    /// <summary>
    /// The same for what he has chosen, which the store takes from the record: else the next choice here might look like the last.
    /// </summary>
    /// <param name="key">Of the store.</param>
    public T OfChoice<T>(string key, T mine, T there) where T : IConvertible
    {
        var chosen = Of(key, mine, there);
        if (Equals(chosen, mine)) return mine;
        new SaveRow(key, chosen).Put(prefs, chosen);
        return Of(key, chosen, chosen);
    }

    /// <summary>Of two devices that have both won, the higher level counts. One that is lower than before is another game's.</summary>
    public int OfLevel(int mine, LBUserDetail user)
    {
        var there = Of(nameof(user.ReachLevel), mine, user.ReachLevel);
        return int.TryParse(before.GetValueOrDefault(nameof(user.ReachLevel)), CultureInfo.InvariantCulture, out var last) && mine > last
            ? Math.Max(mine, user.Known(nameof(user.ReachLevel)) as int? ?? 0) : there;
    }

    /// <summary>The record says it now.</summary>
    public void Keep()
    {
        if (now.Count != before.Count || now.Except(before).Any()) prefs.SetRecord(Key, now);
    }
}
