using System.Text.Json;

namespace Dornapel.Game.Foundation;

/// <summary>Records as JSON text and back, their public fields included.</summary>
public static class JsonSupport
{
    private static readonly JsonSerializerOptions Compact = new() { IncludeFields = true, AllowTrailingCommas = true };
    private static readonly JsonSerializerOptions Indented = new(Compact) { WriteIndented = true };

    public static string Serialize<T>(T value, bool prettyPrint = true) =>
        JsonSerializer.Serialize(value, prettyPrint ? Indented : Compact);

    /// <summary>No text, or "null", gives the default, or else a new record.</summary>
    /// <exception cref="JsonException">The text is no such record.</exception>
    public static T LoadFromString<T>(string? text, T? defaultValue = null) where T : class, new() =>
        (string.IsNullOrEmpty(text) ? null : JsonSerializer.Deserialize<T>(text, Compact)) ?? defaultValue ?? new();
}
