/*
 * Converts separated text to rows of cells and back; Read first rewrites backslash escapes as
 * standard CSV, while Write leaves quoting to the writer.
 */
using System.Text.RegularExpressions;
using CsvHelper;

namespace Dornapel.Platform.Storage;

/// <summary>Reads and writes tables in the form of spreadsheets.</summary>
public static partial class CsvRows
{
    /// <summary>Skips empty lines. Inside quotes, \" stands for a quote and \n for a new line.</summary>
    public static List<string[]> Read(string text, char separator = ',')
    {
        // Only quoted cells change: "a \"b\"" becomes "a ""b""", and \n becomes a line break that
        // the quotes keep within the cell.
        var plain = Quoted().Replace(text, cell => cell.Value.Replace("\\\"", "\"\"").Replace("\\n", "\n"));
        using var reader = CsvReader.FromText(plain, new() { Separator = separator, HasHeader = false, SkipEmptyLines = true });
        List<string[]> rows = [];
        while (reader.Read()) rows.Add([.. Enumerable.Range(0, reader.FieldCount).Select(column => reader.GetString(column))]);
        return rows;
    }

    public static string Write(IEnumerable<IEnumerable<string>> rows)
    {
        using var text = new StringWriter();
        using var writer = CsvWriter.Create(text, new() { ValidateFieldCount = false });
        foreach (var row in rows)
        {
            foreach (var cell in row) writer.WriteField(cell);
            writer.EndRecord();
        }
        // The writer is disposed only after the return value is built, so text it still buffers
        // must go out now.
        writer.Flush();
        return text.ToString();
    }

    /// <summary>
    /// \" is tried first, or the backslash would match alone and its quote would end the cell.
    /// </summary>
    [GeneratedRegex("""
        "(?:\\"|""|[^"])*"
        """)]
    private static partial Regex Quoted();
}
