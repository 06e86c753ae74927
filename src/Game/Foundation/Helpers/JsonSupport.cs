using System.Text.Json;

namespace Dornapel.Game.Foundation;

/// <summary>Converts records to JSON and back, including their public fields.</summary>
public static class JsonSupport
{
    private static readonly JsonSerializerOptions Compact = new() { IncludeFields = true, AllowTrailingCommas = true };
    private static readonly JsonSerializerOptions Indented = new(Compact) { WriteIndented = true };

    public static string Serialize<T>(T value, bool prettyPrint = true) =>
        JsonSerializer.Serialize(value, prettyPrint ? Indented : Compact);

    /// <summary>If the text is empty or "null", returns the default value, or a new record if no default is given.</summary>
    /// <exception cref="JsonException">The text does not hold such a record.</exception>
    public static T LoadFromString<T>(string? text, T? defaultValue = null) where T : class, new() =>
        (string.IsNullOrEmpty(text) ? null : JsonSerializer.Deserialize<T>(text, Compact)) ?? defaultValue ?? new();
}
