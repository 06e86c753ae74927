using System.Globalization;
using System.Text;
using Dornapel.Platform.Online;

namespace Dornapel.Game.Social.Data;

/// <summary>The form that chats and gifts share: one field for each entry, named by its second since 1970.</summary>
public static class SenderDocument
{
    public const int LongestValue = 2000;

    /// <summary>So many of one sender are kept and read, and as many of those that last.</summary>
    public const int MostEntries = 100;

    public const long LastSecond = 253_402_300_799;

    /// <summary>The newest entries, the oldest of them first. What is no entry is passed over.</summary>
    public static List<(long Time, string Value)> Entries(Document? document, int most = MostEntries) =>
    [
        .. (document?.ToFields() ?? []).Select(field => (Time: Second(field.Key), Value: $"{field.Value}"))
            .Where(entry => entry.Time >= 0 && entry.Value.Length <= LongestValue)
            .GroupBy(entry => Worth(entry.Value) > 0).SelectMany(some => NewestFirst(some).Take(most)).OrderBy(entry => entry.Time),
    ];

    /// <summary>Two entries of one second would be one field, so the second takes the next that is free.</summary>
    public static long FreeSecond(Document? document, long time)
    {
        while (document?.Has(Key(time)) == true) time++;
        return time;
    }

    /// <summary>
    /// Deletes the oldest entries, so that one more fits into the document. What lasts goes only when it fills that alone.
    /// </summary>
    public static Fields MakeRoom(Document? document, int kilobytes)
    {
        var fields = new Fields();
        var talk = 1;
        var lasting = 1;
        var bytes = 4 * LongestValue;
        foreach (var (time, value) in NewestFirst(Entries(document, int.MaxValue)))
        {
            bytes += Encoding.UTF8.GetByteCount(document![Key(time)].GetRawText()) + 16;
            var count = Worth(value) > 0 ? ++lasting : ++talk;
            if (count > MostEntries || bytes > kilobytes << 10) fields[Key(time)] = Fields.Delete;
        }
        return fields;
    }

    public static string Key(long time) => time.ToString(CultureInfo.InvariantCulture);

    /// <summary>The founding of a team is always there; a request for lives and a gift, until they are done. All else is talk.</summary>
    private static int Worth(string value) => MessageTypesClass.KindOf(value) switch
    {
        MessageType.StartNewTeamType => 2,
        MessageType.RequestingHeartType or MessageType.RiveZuraType => 1,
        _ => 0,
    };

    private static IEnumerable<(long Time, string Value)> NewestFirst(IEnumerable<(long Time, string Value)> entries) =>
        entries.OrderByDescending(entry => Worth(entry.Value)).ThenByDescending(entry => entry.Time);

    private static long Second(string key) =>
        long.TryParse(key, CultureInfo.InvariantCulture, out var time) && time <= LastSecond && Key(time) == key ? time : -1;
}
