using System.Text.Json;

namespace Dornapel.Game.Foundation;

/// <summary>Records as JSON text and back, their public fields included.</summary>
public static partial class JsonSupport
{
    private static readonly JsonSerializerOptions Compact = new() { IncludeFields = true, AllowTrailingCommas = true };
    private static readonly JsonSerializerOptions Indented = new(Compact) { WriteIndented = true };

    public static string Serialize<T>(T value, bool prettyPrint = true) =>
        JsonSerializer.Serialize(value, prettyPrint ? Indented : Compact);
}
