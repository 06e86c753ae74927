using Dornapel.Platform.Online;
using Dornapel.Platform.Storage;

namespace Dornapel.Game.PlayerData;

/// <summary>
/// The season passes of a save: the current one in fields of its own, and ended ones in a table by id. Within a pass, the player can only
/// collect more keys and claim more rewards. So once two saves are in the same pass, their progress can be joined.
/// </summary>
public static class SeasonPasses
{
    /// <summary>The save's field for the table of ended passes.</summary>
    public const string EndedKey = "seasonPassEnded";

    public const char Separator = '$';

    private const int MaxEnded = 12;

    /// <summary>Reads the table, the oldest pass first. Skips invalid entries, because the text may come from anywhere.</summary>
    public static OrderedDictionary<string, Ended> Parse(string? table) =>
        new((JsonForms.Stored.Read<OrderedDictionary<string, Ended>>(table) ?? []).Where(one => one.Value is { Claims: not null }));

    /// <summary>Returns the save with this pass as the current one. A pass that has run before continues where it stopped.</summary>
    public static Fields Begin(Fields save, string passId)
    {
        var running = IdIn(save);
        if (running == passId) return save;
        var ended = Parse(save.GetValueOrDefault(EndedKey) as string);
        if (running != "")
        {
            var claims = (save.GetValueOrDefault(DBKeys.SeasonPassCollectedRewardsIDs) as string ?? "").Split(Separator)
                .Where(claim => claim.StartsWith(running, StringComparison.Ordinal)).Select(claim => claim[running.Length..]);
            ended[running] = new(save.GetValueOrDefault(DBKeys.SeasonPassCollectedKeyCount) as int? ?? 0, [.. claims]);
        }

        if (!ended.Remove(passId, out var progress)) progress = new(Keys: 0, Claims: []);
        while (ended.Count > MaxEnded) ended.RemoveAt(0);
        return new(save)
        {
            [DBKeys.SeasonPassActiveID] = passId,
            [DBKeys.SeasonPassCollectedKeyCount] = progress.Keys,
            [DBKeys.SeasonPassCollectedRewardsIDs] = string.Join(Separator, progress.Claims.Select(claim => passId + claim)),
            [EndedKey] = JsonForms.Stored.Write(ended),
        };
    }

    /// <summary>Makes this pass the current one in the store. A pass that has run before continues where it stopped.</summary>
    public static void Begin(SPrefs prefs, string passId)
    {
        var save = Begin(new Fields
        {
            [DBKeys.SeasonPassActiveID] = prefs.GetString(DBKeys.SeasonPassActiveID),
            [DBKeys.SeasonPassCollectedKeyCount] = prefs.GetInt(DBKeys.SeasonPassCollectedKeyCount),
            [DBKeys.SeasonPassCollectedRewardsIDs] = prefs.GetString(DBKeys.SeasonPassCollectedRewardsIDs),
            [EndedKey] = prefs.GetString(EndedKey),
        }, passId);
        foreach (var (key, value) in save)
        {
            if (value is int number) prefs.SetInt(key, number);
            else prefs.SetString(key, (string)value!);
        }
    }

    /// <summary>Returns the id of the later of the two saves' current passes.</summary>
    internal static string LaterOf(Fields one, Fields other)
    {
        var otherId = IdIn(other);
        var isOtherEnded = otherId == "" || Parse(one.GetValueOrDefault(EndedKey) as string).ContainsKey(otherId);
        return isOtherEnded ? IdIn(one) : otherId;
    }

    private static string IdIn(Fields save) => save.GetValueOrDefault(DBKeys.SeasonPassActiveID) as string ?? "";

    /// <param name="Keys">The number of keys that the player has collected.</param>
    /// <param name="Claims">The ids of the claimed rewards, without the id of the pass.</param>
    public sealed record Ended(int Keys, List<string> Claims);
}
