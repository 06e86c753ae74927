using System.Text.Json;
using Dornapel.Platform.Online;

namespace Dornapel.Game.PlayerData;

/// <summary>One key of the store that follows the player.</summary>
/// <param name="Fresh">What a new account has: a whole number, a text or a yes-or-no, which is also the kind of the row.</param>
public sealed record SaveRow(string Key, object Fresh)
{
    internal const int Highest = 1_000_000_000;
    internal const int LongestText = 100_000;
    private const char NumberKind = 'n', SwitchKind = 's', TextKind = 't';

    /// <summary>In the document only while the store has it.</summary>
    public bool IsOptional { get; init; }

    public int Lowest { get; init; }

    /// <summary>Rows of one record tell one story, and go together.</summary>
    public string Record { get; init; } = Key;

    public JoinWay Way { get; init; }

    /// <summary>It changes without the player's doing.</summary>
    public bool IsRestless { get; init; }

    /// <summary>The document has something here that no game writes: a text for a number, or a number for a text.</summary>
    public bool IsOdd(Document document) => document[Key].ValueKind is var kind && kind != JsonValueKind.Undefined
        && (In(document) is null || (kind == JsonValueKind.String) != Fresh is string);

    /// <summary>Null when the document has nothing here that makes sense. Digits pass for a number, and a number for a text.</summary>
    internal object? In(Document document) => Fresh switch
    {
        int => document.Long(Key, long.MinValue) is var number && number >= Lowest && number <= Highest ? (int)number : null,
        bool => document[Key].ValueKind is JsonValueKind.True or JsonValueKind.False ? document[Key].GetBoolean() : null,
        _ => document[Key].ValueKind is JsonValueKind.String or JsonValueKind.Number
            && document.Text(Key) is { Length: <= LongestText } text
            ? text : null,
    };

    /// <summary>Null for an optional key that the store has not.</summary>
    public object? In(SPrefs prefs) => IsOptional && !prefs.HasKey(Key) ? null : Fresh switch
    {
        int => prefs.GetInt(Key),
        bool => prefs.GetBool(Key),
        _ => prefs.GetString(Key) is { Length: <= LongestText } text ? text : "",
    };

    /// <summary>For <see cref="Parse"/>, in a run that does not know the feature yet whose row it is.</summary>
    public override string ToString() =>
        $"{(Fresh is int ? NumberKind : Fresh is bool ? SwitchKind : TextKind)}{(int)Way}"
        + $"{(IsOptional ? 1 : 0) + (IsRestless ? 2 : 0)}{Record}";

    public static SaveRow Parse(string key, string row) => new(key, row[0] switch { NumberKind => 0, SwitchKind => false, _ => "" })
    {
        Way = (JoinWay)(row[1] - '0'),
        IsOptional = row[2] is '1' or '3',
        IsRestless = row[2] is '2' or '3',
        Record = row[3..],
        Lowest = int.MinValue,
    };

    /// <summary>Null deletes the key.</summary>
    public void Put(SPrefs prefs, object? value)
    {
        prefs.DeleteKey(Key);
        if (value is int number) prefs.SetInt(Key, number);
        else if (value is bool flag) prefs.SetBool(Key, flag);
        else if (value is string { Length: > 0 } text) prefs.SetString(Key, text);
    }
}
