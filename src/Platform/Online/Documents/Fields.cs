using System.Buffers;
using System.Collections;
using System.Text.Encodings.Web;
using System.Text.Json;

namespace Dornapel.Platform.Online;

/// <summary>
/// The fields that a write puts into a document: texts, numbers, booleans, null, lists and further <see cref="Fields"/>; or one of the
/// four edits below, which the host applies.
/// </summary>
public sealed class Fields : OrderedDictionary<string, object?>
{
    /// <summary>Removes the field.</summary>
    public static readonly object Delete = new FieldEdit("", EditKind.Delete);

    /// <summary>The seconds since 1970 by the server's clock.</summary>
    public static readonly object ServerTime = new FieldEdit("", EditKind.ServerTime);

    public Fields()
    {
    }

    public Fields(IEnumerable<KeyValuePair<string, object?>> fields) : base(fields)
    {
    }

    /// <summary>Adds to the number in the field. A missing field counts as 0.</summary>
    public static object Increment(long by) => new FieldEdit("", EditKind.Increment, ToJson(by));

    /// <summary>Adds to an array the texts that it lacks.</summary>
    public static object Union(params string[] texts) => new FieldEdit("", EditKind.Union, ToJson(texts));

    public JsonElement ToJson() => ToJson(this);

    internal FieldEdit[] ToEdits() => [.. this.Select(each =>
        each.Value is FieldEdit edit ? edit with { Name = each.Key } : new(each.Key, EditKind.Set, ToJson(each.Value)))];

    internal static JsonElement ToJson(object? value)
    {
        var bytes = new ArrayBufferWriter<byte>();
        using (var json = new Utf8JsonWriter(bytes, new() { Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping })) Put(json, value);
        return JsonElement.Parse(bytes.WrittenSpan);
    }

    private static void Put(Utf8JsonWriter json, object? value)
    {
        switch (value)
        {
            case null: json.WriteNullValue(); break;
            // No server accepts the character \0.
            case string text: json.WriteStringValue(text.Replace("\0", "")); break;
            case bool flag: json.WriteBooleanValue(flag); break;
            case int or long: json.WriteNumberValue(Convert.ToInt64(value)); break;
            case float or double: json.WriteNumberValue(Convert.ToDouble(value)); break;
            case JsonElement element: element.WriteTo(json); break;
            case Fields map:
                json.WriteStartObject();
                foreach (var (key, each) in map)
                {
                    json.WritePropertyName(key);
                    Put(json, each);
                }
                json.WriteEndObject();
                break;
            case IEnumerable list:
                json.WriteStartArray();
                foreach (var each in list) Put(json, each);
                json.WriteEndArray();
                break;
            default: throw new ArgumentException($"A document can't hold a {value.GetType().Name}.");
        }
    }
}
