using System.Globalization;
using System.Text;
using Dornapel.Platform.Online;

namespace Dornapel.Game.Social.Data;

/// <summary>The form that chats and gifts share: one field for each entry, named by its second since 1970.</summary>
public static class SenderDocument
{
    public const int LongestValue = 2000;

    /// <summary>So many of one sender are kept and read.</summary>
    public const int MostEntries = 100;

    public const long LastSecond = 253_402_300_799;

    /// <summary>The newest entries, the oldest of them first. What is no entry is passed over.</summary>
    public static List<(long Time, string Value)> Entries(Document? document, int most = MostEntries) =>
    [
        .. (document?.ToFields() ?? []).Select(field => (Time: Second(field.Key), Value: $"{field.Value}"))
            .Where(entry => entry.Time >= 0 && entry.Value.Length <= LongestValue).OrderBy(entry => entry.Time).TakeLast(most),
    ];

    /// <summary>Two entries of one second would be one field, so the second takes the next that is free.</summary>
    public static long FreeSecond(Document? document, long time)
    {
        while (document?.Has(Key(time)) == true) time++;
        return time;
    }

    /// <summary>Deletes the oldest entries, so that one more fits into the document.</summary>
    public static Fields MakeRoom(Document? document, int kilobytes, Func<string, bool>? mustStay = null)
    {
        var fields = new Fields();
        var (count, bytes) = (1, 4 * LongestValue);
        foreach (var (time, value) in Entries(document, int.MaxValue).AsEnumerable().Reverse())
        {
            (count, bytes) = (count + 1, bytes + Encoding.UTF8.GetByteCount(document![Key(time)].GetRawText()) + 16);
            if ((count > MostEntries || bytes > kilobytes << 10) && mustStay?.Invoke(value) != true) fields[Key(time)] = Fields.Delete;
        }
        return fields;
    }

    public static string Key(long time) => time.ToString(CultureInfo.InvariantCulture);

    private static long Second(string key) =>
        long.TryParse(key, CultureInfo.InvariantCulture, out var time) && time <= LastSecond && Key(time) == key ? time : -1;
}
