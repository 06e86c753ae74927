using System.Text.Json.Nodes;
using Dornapel.Platform.Online;
using Dornapel.Platform.Storage;

namespace Dornapel.Game.PlayerData;

/// <summary>The keys under which an event stores a record for each of its periods.</summary>
/// <param name="Record">The key of the latest record.</param>
public sealed record PeriodKeys(string Record)
{
    private const string EndedSuffix = "_Ended";

    /// <summary>The key for the start and end of the latest period, stored in ticks.</summary>
    public string Period => $"{Record}_Period";

    /// <summary>
    /// The key of the points in the latest period. If two devices have changed the period's record, and neither was paid for it, the record
    /// with more points is kept.
    /// </summary>
    public string Points => $"{Record}_Points";

    /// <summary>The key of the list of ended periods, each an <see cref="Entry{T}"/>.</summary>
    public string Ended => Record + EndedSuffix;

    internal static PeriodKeys OfEnded(string endedKey) => new(endedKey[..^EndedSuffix.Length]);

    internal static int DayOf(string period) =>
        long.TryParse(period.Split(' ')[0], out var ticks) ? (int)(ticks / TimeSpan.TicksPerDay) : 0;

    /// <summary>All periods in a save, including the latest.</summary>
    internal OrderedDictionary<string, Entry<JsonNode>> In(Fields save)
    {
        var all = EndedIn(save);
        if (LatestIn(save) is { } latest) all[latest.Period] = latest;
        return all;
    }

    internal OrderedDictionary<string, Entry<JsonNode>> EndedIn(Fields save)
    {
        var all = new OrderedDictionary<string, Entry<JsonNode>>();
        foreach (var one in JsonForms.Plain.Read<List<Entry<JsonNode>?>>(save.GetValueOrDefault(Ended) as string) ?? [])
            if (one is { Period: not null, Record: not null }) all[one.Period] = one;
        return all;
    }

    /// <summary>Returns the save with its latest period moved to the ended ones, if it is in <paramref name="endedPeriods"/>.</summary>
    internal Fields PutAway(Fields save, IEnumerable<string> endedPeriods)
    {
        if (LatestIn(save) is not { } latest || !endedPeriods.Contains(latest.Period)) return save;
        var moved = new Fields(save) { [Ended] = JsonForms.Stored.Write(In(save).Values) };
        foreach (var key in (string[])[Record, Period, Points]) moved.Remove(key);
        return moved;
    }

    internal Entry<JsonNode>? LatestIn(Fields save) => save.GetValueOrDefault(Period) is string { Length: > 0 } period
        && JsonForms.Plain.Read<JsonNode>(save.GetValueOrDefault(Record) as string) is { } latest
        ? new(period, latest, Points: save.GetValueOrDefault(Points) as int? ?? 0) : null;

    /// <param name="IsDone">Whether the player has claimed or seen everything in the record.</param>
    public sealed record Entry<T>(string Period, T Record, bool IsDone = false, int Points = 0);

    /// <summary>
    /// Whether the player has got equally far in both entries. If there are points, the records aren't compared, because made-up rivals
    /// also change them.
    /// </summary>
    internal static bool AreSame(Entry<JsonNode>? one, Entry<JsonNode>? other) =>
        one?.IsDone == other?.IsDone && one?.Points == other?.Points
        && (one?.Points > 0 || JsonNode.DeepEquals(one?.Record, other?.Record));
}
