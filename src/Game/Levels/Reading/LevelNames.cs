using System.Text;
using System.Text.Json;
using System.Text.Json.Serialization.Metadata;

namespace Dornapel.Game.Levels;

/// <summary>Finds unknown names in a level file, and lists each with its line and the names that are allowed there.</summary>
internal sealed class LevelNames
{
    /// <summary>A damaged file can hold a million unknown names, and each message lists all allowed names.</summary>
    private const int MaxUnknownNames = 100;

    /// <summary>Unknown fields. They are skipped when the file is read.</summary>
    public List<string> UnknownFields { get; } = [];

    /// <summary>Unknown kinds. They keep the file from being read.</summary>
    public List<string> UnknownKinds { get; } = [];

    private readonly byte[] text;

    /// <param name="record">The type that the file is read as.</param>
    public LevelNames(string text, Type record)
    {
        this.text = Encoding.UTF8.GetBytes(text);
        var options = new JsonReaderOptions { CommentHandling = JsonCommentHandling.Skip, AllowTrailingCommas = true };
        var reader = new Utf8JsonReader(this.text, options);
        try
        {
            if (reader.Read()) Follow(ref reader, record, path: "");
        }
        catch (JsonException)
        {
            // LevelReader reports syntax errors.
        }
    }

    /// <param name="type">The type of this value; null if it is unknown.</param>
    /// <param name="path">The names that lead to this value, such as "spawners.s.patternItems[0]".</param>
    private void Follow(ref Utf8JsonReader reader, Type? type, string path)
    {
        if (type is not null) type = Nullable.GetUnderlyingType(type) ?? type;
        var info = type is null ? null : LevelJson.Default.GetTypeInfo(type);
        if (reader.TokenType == JsonTokenType.StartArray)
        {
            for (var i = 0; reader.Read() && reader.TokenType != JsonTokenType.EndArray; i++)
                Follow(ref reader, info?.ElementType, $"{path}[{i}]");
        }
        else if (reader.TokenType == JsonTokenType.StartObject)
        {
            while (reader.Read() && reader.TokenType == JsonTokenType.PropertyName)
            {
                var name = reader.GetString()!;
                var valueType = info?.ElementType;
                var fieldPath = path == "" ? name : $"{path}.{name}";
                if (info?.KeyType is { IsEnum: true } key) CheckKind(reader, name, key, fieldPath);
                if (info?.Kind == JsonTypeInfoKind.Object) valueType = FindField(reader, name, info, fieldPath);
                reader.Read();
                Follow(ref reader, valueType, fieldPath);
            }
        }
        else if (reader.TokenType == JsonTokenType.String && type is { IsEnum: true })
        {
            CheckKind(reader, reader.GetString()!, type, path);
        }
    }

    private Type? FindField(Utf8JsonReader reader, string name, JsonTypeInfo record, string path)
    {
        var fields = record.Properties.Where(field => !field.IsExtensionData).ToList();
        if (fields.Find(field => field.Name == name) is { } known) return known.PropertyType;
        if (UnknownFields.Count == MaxUnknownNames) return null;
        var advice = record.Type == typeof(LevelSheet)
            ? "docs/levels.md lists them."
            : $"Choose from {string.Join(", ", fields.Select(field => field.Name))}.";
        UnknownFields.Add($"{LineOf(reader)}: there is no field \"{path}\". {advice}");
        return null;
    }

    private void CheckKind(Utf8JsonReader reader, string name, Type kinds, string path)
    {
        if (UnknownKinds.Count == MaxUnknownNames || Enum.TryParse(kinds, name, ignoreCase: true, out _)) return;
        var choice = string.Join(", ", Enum.GetNames(kinds).Where(kind => kind != "None"));
        UnknownKinds.Add($"{LineOf(reader)}: \"{path}\" won't do. Choose from {choice}.");
    }

    private string LineOf(Utf8JsonReader reader) => $"line {text.AsSpan(0, (int)reader.TokenStartIndex).Count((byte)'\n') + 1}";
}
