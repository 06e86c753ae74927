using System.Text.Json;
using Dornapel.Platform.Online;

namespace Dornapel.Game.PlayerData;

/// <summary>One key of the store that follows the player.</summary>
/// <param name="Fresh">What a new account has: a whole number, a text or a yes-or-no, which is also the kind of the row.</param>
internal sealed record SaveRow(string Key, object Fresh)
{
    private const int Highest = 1_000_000_000;
    private const int LongestText = 100_000;

    /// <summary>In the document only while the store has it.</summary>
    public bool IsOptional { get; init; }

    public int Lowest { get; init; }

    /// <summary>The document has something here that no game writes: a text for a number, or a number for a text.</summary>
    public bool IsOdd(Document document) => document[Key].ValueKind is var kind && kind != JsonValueKind.Undefined
        && (In(document) is null || (kind == JsonValueKind.String) != Fresh is string);

    /// <summary>Null when the document has nothing here that makes sense. Digits pass for a number, and a number for a text.</summary>
    public object? In(Document document) => Fresh switch
    {
        int => document.Long(Key, long.MinValue) is var number && number >= Lowest && number <= Highest ? (int)number : null,
        bool => document[Key].ValueKind is JsonValueKind.True or JsonValueKind.False ? document[Key].GetBoolean() : null,
        _ => document[Key].ValueKind is JsonValueKind.String or JsonValueKind.Number
            && document.Text(Key) is { Length: <= LongestText } text
            ? text : null,
    };

    public object In(SPrefs prefs) => Fresh switch
    {
        int => prefs.GetInt(Key),
        bool => prefs.GetBool(Key),
        _ => prefs.GetString(Key) is { Length: <= LongestText } text ? text : "",
    };
}
