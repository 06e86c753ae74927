using System.Text.Encodings.Web;
using System.Text.Json;
using Dornapel.Platform.Online;

namespace Dornapel.Game.Social.Friends;

/// <summary>Records that are kept as a JSON text in one field or key.</summary>
internal static class StoredJson
{
    private static readonly JsonSerializerOptions Options = new()
    {
        RespectNullableAnnotations = true,
        Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping,
    };

    /// <summary>Null for a text that is no such record.</summary>
    public static T? Read<T>(string? text) where T : class
    {
        try
        {
            return string.IsNullOrEmpty(text) ? null : JsonSerializer.Deserialize<T>(text, Options);
        }
        catch (JsonException)
        {
            return null;
        }
    }

    public static string Write<T>(T record) => JsonSerializer.Serialize(record, Options);
}
