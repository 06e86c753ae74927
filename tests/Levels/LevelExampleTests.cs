/*
 * Reads the JSON examples out of the Markdown documents and runs them through the level reader, so
 * a document that no longer matches the format fails here. Examples that open with a brace count
 * as whole levels and must pass the full check. The others are fragments, which are wrapped into a
 * minimal level and only have to be readable.
 */
using System.Text.RegularExpressions;
using Dornapel.Game.DevTools.Checks;
using Dornapel.Game.Levels;
using Dornapel.Tests.Board;

namespace Dornapel.Tests.Levels;

/// <summary>The examples in the documents work when they are copied.</summary>
public sealed partial class LevelExampleTests
{
    private static readonly string Docs = Path.Combine(TestBoard.Assets, "../docs");

    /// <summary>
    /// Blocks without a board are left out. The match is literal, so an example that spaces
    /// "board": [ differently would be ignored.
    /// </summary>
    private static readonly string[] Examples =
    [
        .. Directory.EnumerateFiles(Docs, "*.md").SelectMany(page => JsonBlock().Matches(File.ReadAllText(page)))
            .Select(block => block.Groups[1].Value).Where(text => text.Contains("\"board\": [")),
    ];

    [Fact]
    public void A_whole_level_passes_the_check()
    {
        var whole = Array.FindAll(Examples, text => text.StartsWith('{'));
        // Without this, the check below would pass on an empty list.
        Assert.NotEmpty(whole);
        Assert.All(whole, text => Assert.Empty(
            new LevelFilesCheck().FindAllFaults(new(TestBoard.Assets), new("example", text))));
    }

    [Fact]
    public void A_part_of_a_level_can_be_read()
    {
        var page = File.ReadAllText(Path.Combine(Docs, "levels.md"));
        // A table row gives the name and the value apart, so they are joined as "name": value. The
        // second pattern finds pairs that already have this form.
        var fields = FieldRow().Matches(page).Select(row => $"\"{row.Groups[1].Value}\": {row.Groups[2].Value}")
            .Concat(FieldWithValue().Matches(page).Select(field => field.Groups[1].Value));
        var board = string.Join(", ", Enumerable.Repeat("\".........\"", 9));
        // Fields get a plain board of nine by nine squares, while fragments from the JSON blocks
        // bring their own.
        string[] parts = [.. Examples.Where(text => !text.StartsWith('{')), .. fields.Select(field => $"{field}, \"board\": [{board}]")];

        Assert.True(parts.Length > 5, "The documents have too few examples, or the patterns below no longer find them.");
        Assert.All(parts, part => LevelReader.Read(part, $"{{ \"moves\": 9, {part} }}"));
    }

    /// <summary>
    /// Singleline lets the dot cross line breaks, and the lazy group stops at the first closing
    /// fence.
    /// </summary>
    [GeneratedRegex(@"```json\r?\n(.*?)```", RegexOptions.Singleline)]
    private static partial Regex JsonBlock();

    /// <summary>A row of the table of fields, with the first example in it.</summary>
    [GeneratedRegex(@"^\| `(\w+)` \|[^|]*?`([\[{][^`]*[\]}])`", RegexOptions.Multiline)]
    private static partial Regex FieldRow();

    /// <summary>
    /// Takes everything up to the closing backtick, so the value may contain nested brackets.
    /// </summary>
    [GeneratedRegex(@"`(""\w+"": [\[{][^`]*)`")]
    private static partial Regex FieldWithValue();
}
