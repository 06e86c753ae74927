using System.Text.Json;
using Dornapel.Platform.Online;

namespace Dornapel.Game.PlayerData;

/// <summary>A key of the store that is part of the player's save.</summary>
/// <param name="Fresh">The value for a new account. Its type (whole number, text, or yes or no) is also the type of the row.</param>
public sealed record SaveRow(string Key, object Fresh)
{
    internal const int Highest = 1_000_000_000;
    internal const int MaxTextLength = 100_000;
    private const char NumberKind = 'n', SwitchKind = 's', TextKind = 't';
    private const int OptionalFlag = 1, ChangesByItselfFlag = 2;

    /// <summary>Whether the save contains the key only if the store has it.</summary>
    public bool IsOptional { get; init; }

    public int Lowest { get; init; }

    /// <summary>The record that the key belongs to. When two saves are joined, all rows of a record come from only one of them.</summary>
    public string Record { get; init; } = Key;

    public JoinWay Way { get; init; }

    /// <summary>Whether the value also changes when the player does nothing.</summary>
    public bool ChangesByItself { get; init; }

    /// <summary>Whether the document has a value here that no game writes, such as a text instead of a number.</summary>
    public bool IsOdd(Document document)
    {
        var kind = document[Key].ValueKind;
        if (kind == JsonValueKind.Undefined) return false;
        return In(document) is null || (kind == JsonValueKind.String) != (Fresh is string);
    }

    /// <summary>Reads the value, or null when it is missing or invalid. Digits are accepted as a number, and a number as a text.</summary>
    internal object? In(Document document) => Fresh switch
    {
        int => document.Long(Key, fallback: long.MinValue) is var number && number >= Lowest && number <= Highest ? (int)number : null,
        bool => document[Key].ValueKind is JsonValueKind.True or JsonValueKind.False ? document[Key].GetBoolean() : null,
        _ => document[Key].ValueKind is JsonValueKind.String or JsonValueKind.Number
            && document.Text(Key) is { Length: <= MaxTextLength } text
            ? text : null,
    };

    /// <summary>Reads the value from the store. Null when an optional key is missing.</summary>
    public object? In(SPrefs prefs) => IsOptional && !prefs.HasKey(Key) ? null : Fresh switch
    {
        int => prefs.GetInt(Key),
        bool => prefs.GetBool(Key),
        _ => prefs.GetString(Key) is { Length: <= MaxTextLength } text ? text : "",
    };

    /// <summary>
    /// Writes the row's type and options as text. <see cref="Parse"/> reads it at the next start, before the features have registered their
    /// rows.
    /// </summary>
    public override string ToString()
    {
        var kind = Fresh is int ? NumberKind : Fresh is bool ? SwitchKind : TextKind;
        var flags = (IsOptional ? OptionalFlag : 0) + (ChangesByItself ? ChangesByItselfFlag : 0);
        return $"{kind}{(int)Way}{flags}{Record}";
    }

    public static SaveRow Parse(string key, string row)
    {
        var flags = row[2] - '0';
        return new(key, row[0] switch { NumberKind => 0, SwitchKind => false, _ => "" })
        {
            Way = (JoinWay)(row[1] - '0'),
            IsOptional = (flags & OptionalFlag) != 0,
            ChangesByItself = (flags & ChangesByItselfFlag) != 0,
            Record = row[3..],
            Lowest = int.MinValue,
        };
    }

    /// <summary>Stores the value. Null or an empty text deletes the key.</summary>
    public void Put(SPrefs prefs, object? value)
    {
        prefs.DeleteKey(Key);
        if (value is int number) prefs.SetInt(Key, number);
        else if (value is bool flag) prefs.SetBool(Key, flag);
        else if (value is string { Length: > 0 } text) prefs.SetString(Key, text);
    }
}
