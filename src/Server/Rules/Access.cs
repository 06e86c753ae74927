using System.Text.Json;

namespace Dornapel.Server;

/// <summary>An attempt to read or to change documents. The clauses of a <see cref="Rule"/> allow or refuse it.</summary>
/// <param name="id">Null for the whole collection.</param>
public sealed class Access(string collection, string? id, DocumentTransaction transaction)
{
    public const string Stamp = "LastUpdateTime";
    public const int MaxNameLength = 100;

    private const int MaxDigitsOfTime = 11;
    private const int MaxSecondsApart = 600;
    private const int SecondsOfDay = 86_400;

    public string Collection => collection;

    public string? Id => id;

    /// <summary>The player who reads or writes; null if nobody has signed in.</summary>
    public string? Me => transaction.Caller.Player;

    public DocumentTransaction Transaction => transaction;

    public Document? Before => transaction.Before($"{collection}/{id}");

    public Document? After => transaction.After($"{collection}/{id}");

    /// <summary>The fields that the write adds, changes or removes.</summary>
    public IReadOnlyList<string> Changed => field ??= [.. Old.Keys.Union(New.Keys).Where(HasChanged)];

    /// <summary>The fields before the write.</summary>
    public Fields Old => field ??= Before?.ToFields() ?? [];

    public Fields New => field ??= After?.ToFields() ?? [];

    /// <summary>Returns a value that is the same for all messages of a write, and computes it only once.</summary>
    public T Once<T>(Func<Access, T> work) => transaction.Once((work, collection, id), () => work(this));

    public bool ChangesOnly(params string[] keys) => Before is not null && After is not null && Changed.All(keys.Contains);

    public bool IsShort(int maxLength, params string[] keys) => After is null || keys.All(key => After[key].ToString().Length <= maxLength);

    // Only JSON numbers count. A text of digits could be as long as the document allows, and would drop the document from all sorted lists.
    public bool AreNumbers(params string[] keys) => After is null || keys.Intersect(Changed).All(key =>
        After[key] is { ValueKind: JsonValueKind.Number } number && number.TryGetInt64(out _));

    /// <summary>Whether a time is close to now. A later time would stay first in every list for ever.</summary>
    public bool IsAboutNow(long time) => AreClose(time, UnixTimeOf(transaction.Now));

    public static bool AreClose(long time, long other) => time - other is >= -MaxSecondsApart and <= MaxSecondsApart;

    /// <summary>
    /// Returns the greatest number of days that any game may count since a time. Around midnight, the next day has already begun for some
    /// games.
    /// </summary>
    public long DaysSince(long time) =>
        (UnixTimeOf(transaction.Now) + MaxSecondsApart) / SecondsOfDay - (time - MaxSecondsApart) / SecondsOfDay;

    public static long UnixTimeOf(DateTime moment) => (long)(moment - DateTime.UnixEpoch).TotalSeconds;

    /// <summary>The ids in a text, separated by commas or spaces.</summary>
    public static string[] Ids(Document? document, string key) =>
        document?.Text(key).Split([',', ' '], StringSplitOptions.RemoveEmptyEntries) ?? [];

    /// <summary>
    /// Returns the time that a message's key stands for. If no game would read the key as a time, returns the latest time of all, so that
    /// the message is refused: no game would show it, or ever delete it.
    /// </summary>
    public static long TimeOf(string key) =>
        key.Length is > 0 and <= MaxDigitsOfTime && key[0] != '0' && key.All(char.IsAsciiDigit) ? long.Parse(key) : long.MaxValue;

    private bool HasChanged(string key)
    {
        if (!Old.TryGetValue(key, out var oldValue) || !New.TryGetValue(key, out var newValue)) return true;
        return ((JsonElement)oldValue!).GetRawText() != ((JsonElement)newValue!).GetRawText();
    }
}
