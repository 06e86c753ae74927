using System.Text.Json;
using Dornapel.Platform.Storage;

namespace Dornapel.Platform.Scene;

/// <summary>The texts of one language, read from its file: a JSON object of keys and texts.</summary>
public sealed partial class Translation
{
    // "&amp;" comes after the others with an ampersand, or "&amp;lt;" would be unescaped twice.
    private static readonly (string Written, string Meant)[] Entities =
        [("&lt;", "<"), ("&gt;", ">"), ("&quot;", "\""), ("&apos;", "'"), ("&amp;", "&"), (@"\n", "\n")];

    /// <summary>The texts in the order of the file. If a key is there twice, the first one counts.</summary>
    public IReadOnlyDictionary<string, string> KeyValueList => texts;

    public int KeyCount => texts.Count;

    /// <summary>
    /// The faults that were found in the file. A file that can't be read has no texts. A bad entry is left out, and the others stay.
    /// </summary>
    public IReadOnlyList<string> Faults => faults;

    private readonly OrderedDictionary<string, string> texts = [];
    private readonly List<string> faults = [];

    public Translation(string json)
    {
        try
        {
            using var document = JsonDocument.Parse(json, JsonForms.HandwrittenTree);
            foreach (var entry in document.RootElement.EnumerateObject()) Take(entry);
        }
        catch (JsonException e)
        {
            faults.Add($"line {e.LineNumber + 1} can't be read: {e.Message.Split(" LineNumber:")[0]}");
        }
        catch (InvalidOperationException)
        {
            faults.Add("this is no table. Write it as { \"key\": \"text\" }.");
        }
    }

    /// <summary>Returns a line for the log with the text of a key.</summary>
    public string FindWordKey(string findWord) =>
        texts.TryGetValue(findWord, out var text) ? $"FindWord: {text}" : $" not found word: {findWord}";

    private void Take(JsonProperty entry)
    {
        if (entry.Name == "") return;
        var text = entry.Value.ValueKind == JsonValueKind.String ? ConvertEncodedStringToNormal(entry.Value.GetString()!) : "";
        if (text == "") faults.Add($"{entry.Name} has no text. Write one between quotes, or take the line out.");
        else if (!texts.TryAdd(entry.Name, text)) faults.Add($"{entry.Name} stands twice. Take one out.");
    }

    /// <summary>Undoes the escapes that translators' tools write.</summary>
    private static string ConvertEncodedStringToNormal(string text) =>
        Entities.Aggregate(text, (result, entity) => result.Replace(entity.Written, entity.Meant)).TrimEnd('\r', '\n');
}
