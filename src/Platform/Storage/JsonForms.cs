using System.Text.Encodings.Web;
using System.Text.Json;

namespace Dornapel.Platform.Storage;

/// <summary>The usual ways in which records become JSON text and come back.</summary>
public static class JsonForms
{
    /// <summary>Names as in the code, on one line. Letters of other scripts stay as they are: codes take six times the room.</summary>
    public static readonly JsonSerializerOptions Plain =
        new() { IncludeFields = true, Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping };

    /// <summary>As <see cref="Plain"/>, but a null where the record allows none makes the text unreadable.</summary>
    public static readonly JsonSerializerOptions Stored = new(Plain) { RespectNullableAnnotations = true };

    /// <summary>For people and their scripts: indented, and names begin with a small letter.</summary>
    public static readonly JsonSerializerOptions Printed = new(JsonSerializerDefaults.Web) { WriteIndented = true };

    /// <summary>Files that people write: names in any case, comments, and a comma after the last item.</summary>
    public static readonly JsonSerializerOptions Handwritten =
        new(JsonSerializerDefaults.Web) { ReadCommentHandling = JsonCommentHandling.Skip, AllowTrailingCommas = true };

    /// <summary>The same for a file that is read as a tree.</summary>
    public static readonly JsonDocumentOptions HandwrittenTree =
        new() { CommentHandling = JsonCommentHandling.Skip, AllowTrailingCommas = true };

    /// <summary>Null for no text, and for one that is no such record.</summary>
    public static T? Read<T>(this JsonSerializerOptions form, string? text) where T : class
    {
        try
        {
            return string.IsNullOrEmpty(text) ? null : JsonSerializer.Deserialize<T>(text, form);
        }
        catch (JsonException)
        {
            return null;
        }
    }

    public static string Write<T>(this JsonSerializerOptions form, T record) => JsonSerializer.Serialize(record, form);
}
