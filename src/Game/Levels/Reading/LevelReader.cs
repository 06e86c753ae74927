using System.Text;
using System.Text.Json;
using Dornapel.Game.Levels.Data;

namespace Dornapel.Game.Levels;

/// <summary>Reads level files, in the stored form and in the designers' form.</summary>
public static class LevelReader
{
    /// <summary>The maximum length of a file, in characters. In the stored form, the largest board takes half of that.</summary>
    private const int MaxTextLength = 6_000_000;

    /// <param name="file">The file's name. The level keeps it, and messages mention it.</param>
    /// <exception cref="BrokenLevelException">The level can't be played.</exception>
    public static CandyLevelData Read(string file, string text)
    {
        var level = ReadUnchecked(file, text, out var faults);
        faults.AddRange(LevelCheck.FindFaults(level));
        return faults.Count == 0 ? level : throw new BrokenLevelException(file, faults);
    }

    /// <summary>Reads a file without checking that the level can be played.</summary>
    /// <param name="faults">The parts that could not be understood.</param>
    /// <exception cref="BrokenLevelException">The file holds no level.</exception>
    public static LevelSheet ReadUnchecked(string file, string text, out List<string> faults)
    {
        var level = Parse(file, text);
        level.SetName(file);
        faults = [];

        // Only the designers' form has this map.
        if (level.board.Count > 0)
        {
            // If only nested fields are unknown, the file is still accepted.
            var hasUnknownTopFields = level.Unknown is not null;
            if (hasUnknownTopFields) faults.AddRange(FindUnknownFields(text));
            var reader = new LevelSheetReader(level);
            reader.Read();
            faults.AddRange(reader.Faults);
        }
        return level;
    }

    /// <summary>Finds fields that don't exist, such as misspelt ones, anywhere in the file.</summary>
    public static IReadOnlyList<string> FindUnknownFields(string text) => new LevelNames(text, typeof(LevelSheet)).UnknownFields;

    private static LevelSheet Parse(string file, string text)
    {
        if (string.IsNullOrWhiteSpace(text)) throw new BrokenLevelException(file, ["the file is empty."]);
        if (text.Length > MaxTextLength)
            throw new BrokenLevelException(file, [$"{text.Length} letters are too many for a level. {MaxTextLength} are allowed."]);
        try
        {
            var bytes = Encoding.UTF8.GetBytes(text);
            RefuseNullInLists(bytes);
            return JsonSerializer.Deserialize(bytes, LevelJson.Default.LevelSheet)
                ?? throw new BrokenLevelException(file, ["the file holds no level."]);
        }
        catch (JsonException error)
        {
            // Errors in the syntax have no path.
            var kinds = error.Path is null ? [] : new LevelNames(text, typeof(LevelSheet)).UnknownKinds;
            throw new BrokenLevelException(file, kinds.Count > 0 ? kinds : [$"line {error.LineNumber + 1}: {Describe(error)}"]);
        }
    }

    // The serializer's own messages name types that designers don't know, and end in a line number that counts from 0.
    private static string Describe(JsonException error) => error.Path is ['$', '.', .. var field]
        ? $"\"{field}\" won't do. docs/levels.md says what belongs there."
        : error.Message.Split(" LineNumber: ")[0];

    // The serializer refuses a null where a field needs a value, but lets it into lists.
    private static void RefuseNullInLists(byte[] text)
    {
        var reader =
            new Utf8JsonReader(text, new JsonReaderOptions { CommentHandling = JsonCommentHandling.Skip, AllowTrailingCommas = true });
        var previous = JsonTokenType.None;
        while (reader.Read())
        {
            if (reader.TokenType == JsonTokenType.Null && previous != JsonTokenType.PropertyName)
            {
                var line = text.AsSpan(0, (int)reader.TokenStartIndex).Count((byte)'\n');
                throw new JsonException("a list holds a null.", path: null, lineNumber: line, bytePositionInLine: null);
            }
            previous = reader.TokenType;
        }
    }
}
