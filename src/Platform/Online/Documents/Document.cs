using System.Globalization;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using System.Text.Json;
using System.Text.Json.Serialization;

namespace Dornapel.Platform.Online;

/// <summary>
/// A document as it was at one moment. Anybody may have written it, so no reader throws: a field that is missing or of another type
/// returns the fallback.
/// </summary>
/// <param name="Version">Grows with every write.</param>
public sealed record Document(string Path, long Version, JsonElement Body)
{
    // Without an index, each read searches all fields. That is too slow for a server's rule that reads every field of a large document.
    private const int MaxFieldsWithoutIndex = 50;

    private Dictionary<string, JsonElement>? index;

    public JsonElement Body
    {
        get;
        init
        {
            field = value;
            // A copy made by "with" starts with the index of the old body.
            index = null;
        }
    } = Body;

    /// <summary>The size in bytes.</summary>
    [JsonIgnore]
    public int Size => JsonMarshal.GetRawUtf8Value(Body).Length;

    [JsonIgnore]
    public string Id => DocumentPath.IdOf(Path);

    /// <summary>The names of the fields, in the order in which they were first written.</summary>
    [JsonIgnore]
    public IEnumerable<string> Keys => Body.ValueKind == JsonValueKind.Object ? Body.EnumerateObject().Select(each => each.Name) : [];

    /// <summary>The value of a field. It has the kind <see cref="JsonValueKind.Undefined"/> if there is no such field.</summary>
    public JsonElement this[string key]
    {
        get
        {
            if (Body.ValueKind != JsonValueKind.Object) return default;
            if (Body.GetPropertyCount() <= MaxFieldsWithoutIndex) return Body.TryGetProperty(key, out var value) ? value : default;
            index ??= BuildIndex();
            return index.GetValueOrDefault(key);
        }
    }

    public bool Has(string key) => this[key].ValueKind != JsonValueKind.Undefined;

    /// <summary>Returns the text of a field. A number is returned as its digits.</summary>
    public string Text(string key, string fallback = "") => this[key] switch
    {
        { ValueKind: JsonValueKind.String } text => text.GetString()!,
        { ValueKind: JsonValueKind.Number or JsonValueKind.True or JsonValueKind.False } other => other.ToString(),
        _ => fallback,
    };

    /// <summary>Returns the number in a field. A text of digits is returned as that number.</summary>
    public long Long(string key, long fallback = 0) =>
        long.TryParse(Text(key), CultureInfo.InvariantCulture, out var number) ? number : fallback;

    public int Int(string key, int fallback = 0) =>
        int.TryParse(Text(key), CultureInfo.InvariantCulture, out var number) ? number : fallback;

    public bool Flag(string key, bool fallback = false) => bool.TryParse(Text(key), out var flag) ? flag : fallback;

    /// <summary>The texts in an array.</summary>
    public IReadOnlyList<string> Texts(string key) =>
        [.. Items(key).Where(item => item.ValueKind == JsonValueKind.String).Select(item => item.GetString()!)];

    /// <summary>The maps in an array, each to be read like a document.</summary>
    public IReadOnlyList<Document> Maps(string key) =>
        [.. Items(key).Where(item => item.ValueKind == JsonValueKind.Object).Select(item => this with { Body = item })];

    /// <summary>A copy to edit.</summary>
    public Fields ToFields()
    {
        var fields = new Fields();
        if (Body.ValueKind != JsonValueKind.Object) return fields;
        foreach (var field in Body.EnumerateObject()) fields[field.Name] = field.Value;
        return fields;
    }

    public Document With(Fields fields) => this with { Body = fields.ToJson() };

    public override string ToString() => $"{Path} {Body}";

    /// <summary>Two documents are equal only if they are the same object. To compare their contents, compare their texts.</summary>
    public bool Equals(Document? other) => ReferenceEquals(this, other);

    public override int GetHashCode() => RuntimeHelpers.GetHashCode(this);

    internal IEnumerable<JsonElement> Items(string key) =>
        this[key] is { ValueKind: JsonValueKind.Array } array ? array.EnumerateArray() : [];

    private Dictionary<string, JsonElement> BuildIndex()
    {
        var fields = new Dictionary<string, JsonElement>();
        foreach (var field in Body.EnumerateObject()) fields[field.Name] = field.Value;
        return fields;
    }
}
