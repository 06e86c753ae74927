using System.Text.Encodings.Web;
using System.Text.Json;
using System.Text.Json.Nodes;
using System.Text.Json.Serialization;
using System.Text.Json.Serialization.Metadata;
using Dornapel.Game.Levels.Data;

namespace Dornapel.Game.Editor;

/// <summary>Writes level files. Reading one gives exactly the same level.</summary>
public static class LevelWriter
{
    private static readonly JsonSerializerOptions Terse = new()
    {
        Converters = { new JsonStringEnumConverter() },
        TypeInfoResolver = new DefaultJsonTypeInfoResolver { Modifiers = { LeaveOutDefaults } },
    };

    private static readonly JsonSerializerOptions Plain = new() { Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping };

    /// <summary>Writes every field as it is stored, and kinds as numbers: the form in which levels are downloaded.</summary>
    public static string WriteStored(CandyLevelData level) => JsonSerializer.Serialize(level, Plain) + "\n";

    /// <summary>Writes the form that designers read. Fields that it can't express are added in their stored form.</summary>
    public static string Write(LevelDraft draft)
    {
        var level = draft.Level;
        var stored = new HashSet<string>();

        // Each round finds the fields that don't survive a round trip, and the next round writes them in their stored form.
        for (var round = 0; round < 3; round++)
        {
            var sheet = new LevelSheetWriter(draft, stored);
            var text = Format(draft.Comment, sheet.Fields(FieldsWithoutSquares(level)));
            var readBack = LevelDrafts.ReadLetters(text);
            if (readBack.IsSameAs(level)) return text;

            var fields = FieldsWithoutSquares(level);
            var fieldsReadBack = FieldsWithoutSquares(readBack);
            stored.UnionWith(fields.Concat(fieldsReadBack).Select(field => field.Key)
                .Where(name => !JsonNode.DeepEquals(fields[name], fieldsReadBack[name])));
        }
        return Format(draft.Comment, NodeOf(level));
    }

    /// <summary>Writes the index or the list of levels, with one line for each level.</summary>
    internal static string WriteTable<T>(T table, string comment) => Format(comment, NodeOf(table));

    internal static JsonObject NodeOf<T>(T record) => JsonSerializer.SerializeToNode(record, Terse)!.AsObject();

    // LevelCopies.Of leaves out the squares.
    private static JsonObject FieldsWithoutSquares(CandyLevelData level) => NodeOf(LevelCopies.Of(level));

    private static string Format(string comment, JsonObject fields)
    {
        var remarks = comment == "" ? "" : string.Concat(comment.Split('\n').Select(line => $"  // {line}".TrimEnd() + "\n"));
        var lines = string.Join(",\n", fields.Select(field => Format(field.Key, field.Value, "  ")));
        return $"{{\n{remarks}{lines}\n}}\n";
    }

    // Short values go on one line. The board and each map in "over" always get a line for each row.
    private static string Format(string? name, JsonNode? node, string indent)
    {
        const int maxLineLength = 136;
        var start = name is null ? indent : $"{indent}{JsonSerializer.Serialize(name, Plain)}: ";
        var line = start + InOneLine(node);
        var isMapInOver = name is null && node is JsonArray;
        var needsSeveralLines = name is "board" or "over" || isMapInOver;
        var fitsOnOneLine = line.Length <= maxLineLength && !needsSeveralLines;
        if (fitsOnOneLine || node is not (JsonObject or JsonArray)) return line;

        var parts = node is JsonObject fields
            ? fields.Select(field => Format(field.Key, field.Value, indent + "  "))
            : node.AsArray().Select(item => Format(null, item, indent + "  "));
        var open = node is JsonObject ? '{' : '[';
        var close = node is JsonObject ? '}' : ']';
        return $"{start}{open}\n{string.Join(",\n", parts)}\n{indent}{close}";
    }

    private static string InOneLine(JsonNode? node) => node switch
    {
        JsonObject { Count: > 0 } fields => $"{{ {string.Join(", ", fields.Select(FieldInOneLine))} }}",
        JsonArray items => $"[{string.Join(", ", items.Select(InOneLine))}]",
        _ => node?.ToJsonString(Plain) ?? "null",
    };

    private static string FieldInOneLine(KeyValuePair<string, JsonNode?> field) =>
        $"{JsonSerializer.Serialize(field.Key, Plain)}: {InOneLine(field.Value)}";

    private static void LeaveOutDefaults(JsonTypeInfo type)
    {
        if (type is not { Kind: JsonTypeInfoKind.Object, CreateObject: { } create }) return;
        var fresh = create();
        foreach (var field in type.Properties)
        {
            // Coordinates and indexes are always written, even with their default value, because that is easier to read.
            var isCoordinate = field.Name is "x" or "y" || field.Name.EndsWith('X') || field.Name.EndsWith('Y');
            var isAlwaysWritten = field.PropertyType == typeof(int) && (isCoordinate || field.Name == "index");
            var defaultText = JsonSerializer.Serialize(field.Get?.Invoke(fresh), field.PropertyType);
            field.ShouldSerialize = (_, value) => isAlwaysWritten || JsonSerializer.Serialize(value, field.PropertyType) != defaultText;
        }
    }
}
