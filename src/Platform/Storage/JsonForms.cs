using System.Text.Encodings.Web;
using System.Text.Json;

namespace Dornapel.Platform.Storage;

/// <summary>The options with which the game reads and writes JSON.</summary>
public static class JsonForms
{
    /// <summary>One line, with names as in the code. Letters such as é aren't escaped, to save space.</summary>
    public static readonly JsonSerializerOptions Plain =
        new() { IncludeFields = true, Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping };

    /// <summary>The same as <see cref="Plain"/>, but refuses a null where the record doesn't allow one.</summary>
    public static readonly JsonSerializerOptions Stored = new(Plain) { RespectNullableAnnotations = true };

    /// <summary>Output for people and their scripts: indented, and names begin with a small letter.</summary>
    public static readonly JsonSerializerOptions Printed = new(JsonSerializerDefaults.Web) { WriteIndented = true };

    /// <summary>Files that people write: names in any case, comments, and trailing commas.</summary>
    public static readonly JsonSerializerOptions Handwritten =
        new(JsonSerializerDefaults.Web) { ReadCommentHandling = JsonCommentHandling.Skip, AllowTrailingCommas = true };

    /// <summary>The same as <see cref="Handwritten"/>, for files that are read as a tree.</summary>
    public static readonly JsonDocumentOptions HandwrittenTree =
        new() { CommentHandling = JsonCommentHandling.Skip, AllowTrailingCommas = true };

    /// <summary>Returns null if the text is empty or isn't such a record.</summary>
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
