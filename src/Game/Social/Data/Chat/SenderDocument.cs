using System.Globalization;
using System.Text;
using Dornapel.Platform.Online;

namespace Dornapel.Game.Social.Data;

/// <summary>The format that chats and gifts share: a field for each entry, named by its time in seconds since 1970.</summary>
public static class SenderDocument
{
    public const int MaxValueLength = 2000;

    /// <summary>
    /// The maximum number of entries that are kept and read for each sender. Lasting entries, such as requests, have a separate limit of
    /// the same size.
    /// </summary>
    public const int MaxEntries = 100;

    /// <summary>The end of the year 9999, in seconds since 1970.</summary>
    public const long LastSecond = 253_402_300_799;

    /// <summary>Returns the newest entries, sorted from old to new. Invalid entries are skipped.</summary>
    public static List<(long Time, string Value)> Entries(Document? document, int max = MaxEntries)
    {
        var valid = (document?.ToFields() ?? []).Select(field => (Time: Second(field.Key), Value: $"{field.Value}"))
            .Where(entry => entry.Time >= 0 && entry.Value.Length <= MaxValueLength);
        var newest = valid.GroupBy(entry => IsLasting(entry.Value)).SelectMany(group => MostPersistentFirst(group).Take(max));
        return [.. newest.OrderBy(entry => entry.Time)];
    }

    /// <summary>
    /// Returns the first second from this time on that has no entry. Two entries of one second would overwrite each other.
    /// </summary>
    public static long FreeSecond(Document? document, long time)
    {
        while (document?.Has(Key(time)) == true) time++;
        return time;
    }

    /// <summary>
    /// Returns fields that delete the oldest entries, so that a new one fits into the document. Lasting entries are deleted only if they
    /// exceed a limit even by themselves.
    /// </summary>
    public static Fields MakeRoom(Document? document, int kilobytes)
    {
        const int maxBytesOfLetter = 4;
        const int bytesOfKey = 16;
        var fields = new Fields();
        // The new entry counts too, whatever its type.
        var ordinaryCount = 1;
        var lastingCount = 1;
        var bytes = MaxValueLength * maxBytesOfLetter;
        foreach (var (time, value) in MostPersistentFirst(Entries(document, int.MaxValue)))
        {
            var isLasting = IsLasting(value);
            if (isLasting) lastingCount++;
            else ordinaryCount++;
            var count = isLasting ? lastingCount : ordinaryCount;
            bytes += Encoding.UTF8.GetByteCount(document![Key(time)].GetRawText()) + bytesOfKey;
            if (count > MaxEntries || bytes > kilobytes << 10) fields[Key(time)] = Fields.Delete;
        }
        return fields;
    }

    public static string Key(long time) => time.ToString(CultureInfo.InvariantCulture);

    /// <summary>If the document is too large, entries with a lower persistence are deleted first.</summary>
    private static int Persistence(string value) => MessageTypesClass.KindOf(value) switch
    {
        MessageType.StartNewTeamType => 2,
        MessageType.RequestingHeartType or MessageType.RiveZuraType => 1,
        _ => 0,
    };

    private static bool IsLasting(string value) => Persistence(value) > 0;

    private static IEnumerable<(long Time, string Value)> MostPersistentFirst(IEnumerable<(long Time, string Value)> entries) =>
        entries.OrderByDescending(entry => Persistence(entry.Value)).ThenByDescending(entry => entry.Time);

    /// <summary>The time that a field is named by. -1 for an invalid name.</summary>
    private static long Second(string key) =>
        long.TryParse(key, CultureInfo.InvariantCulture, out var time) && time <= LastSecond && Key(time) == key ? time : -1;
}
