using System.Text.Json;

namespace Dornapel.Server;

/// <summary>What a clause judges: who asks for which documents, or turns which into what.</summary>
/// <param name="id">Null when the whole collection is asked for.</param>
public sealed class Case(string collection, string? id, Inquiry inquiry)
{
    public const string Stamp = "LastUpdateTime";
    public const int LongestName = 100;

    private const int MostSecondsOff = 600;
    private const int SecondsOfDay = 86_400;

    public string Collection => collection;

    public string? Id => id;

    public string? Me => inquiry.Caller.Player;

    public Inquiry Inquiry => inquiry;

    public Document? Before => inquiry.Before($"{collection}/{id}");

    public Document? After => inquiry.After($"{collection}/{id}");

    /// <summary>The fields that the write adds, alters or takes away.</summary>
    public IReadOnlyList<string> Changed => field ??= [.. Old.Keys.Union(New.Keys).Where(key => !Old.TryGetValue(key, out var old)
        || !New.TryGetValue(key, out var now) || ((JsonElement)old!).GetRawText() != ((JsonElement)now!).GetRawText())];

    /// <summary>The fields before. A document looks through all of its fields for each that it is asked for.</summary>
    public Fields Old => field ??= Before?.ToFields() ?? [];

    public Fields New => field ??= After?.ToFields() ?? [];

    /// <summary>What is the same for all messages of a write is worked out for the first of them.</summary>
    public T Once<T>(Func<Case, T> work) => inquiry.Once((work, collection, id), () => work(this));

    public bool ChangesOnly(params string[] keys) => Before is not null && After is not null && Changed.All(keys.Contains);

    public bool IsShort(int longest, params string[] keys) => After is null || keys.All(key => After[key].ToString().Length <= longest);

    // A text of digits reads as a number too, but may be padded until the document is full, and takes it off every sorted list.
    public bool AreNumbers(params string[] keys) => After is null || keys.Intersect(Changed).All(key =>
        After[key] is { ValueKind: JsonValueKind.Number } number && number.TryGetInt64(out _));

    /// <summary>Whoever could date something ahead would stand first in every list for ever.</summary>
    public bool IsAboutNow(long second) => AreClose(second, SecondsAt(inquiry.Now));

    public static bool AreClose(long second, long other) => second - other is >= -MostSecondsOff and <= MostSecondsOff;

    /// <summary>By the clock of any game: at midnight it may be a new day for some already.</summary>
    public long DaysSince(long second) =>
        (SecondsAt(inquiry.Now) + MostSecondsOff) / SecondsOfDay - (second - MostSecondsOff) / SecondsOfDay;

    public static long SecondsAt(DateTime moment) => (long)(moment - DateTime.UnixEpoch).TotalSeconds;

    /// <summary>Ids that stand in one text.</summary>
    public static string[] Ids(Document? document, string key) =>
        document?.Text(key).Split([',', ' '], StringSplitOptions.RemoveEmptyEntries) ?? [];

    /// <summary>Later than all for what a game reads as no second: it would never show it, and so never clear it away.</summary>
    public static long SecondOf(string key) =>
        key.Length is > 0 and <= 11 && key[0] != '0' && key.All(char.IsAsciiDigit) ? long.Parse(key) : long.MaxValue;
}
