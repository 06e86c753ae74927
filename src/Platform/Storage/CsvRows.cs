using System.Globalization;
using System.Text.RegularExpressions;
using CsvHelper;
using CsvHelper.Configuration;

namespace Dornapel.Platform.Storage;

/// <summary>Tables as spreadsheets write them.</summary>
public static partial class CsvRows
{
    /// <summary>Empty lines are no rows. Inside quotes a backslash makes a quote, or with an n a new line.</summary>
    /// <exception cref="FormatException">Says in which row and column a quote is out of place.</exception>
    public static List<string[]> Read(string text, char separator = ',')
    {
        var plain = Quoted().Replace(text, cell => cell.Value.Replace("\\\"", "\"\"").Replace("\\n", "\n"));
        using var parser = new CsvParser(new StringReader(plain), Form(separator));
        List<string[]> rows = [];
        while (parser.Read())
        {
            var cells = new List<string>();
            try
            {
                while (cells.Count < parser.Count) cells.Add(parser[cells.Count]);
            }
            catch (BadDataException)
            {
                throw new FormatException($"Row {rows.Count + 1}, column {cells.Count + 1}: a quote is out of place.");
            }
            rows.Add([.. cells]);
        }
        return rows;
    }

    public static string Write(IEnumerable<IEnumerable<string>> rows)
    {
        using var text = new StringWriter();
        using var writer = new CsvWriter(text, Form(','));
        foreach (var row in rows)
        {
            foreach (var cell in row) writer.WriteField(cell);
            writer.NextRecord();
        }
        writer.Flush();
        return text.ToString();
    }

    private static CsvConfiguration Form(char separator) => new(CultureInfo.InvariantCulture) { Delimiter = $"{separator}" };

    [GeneratedRegex("""
        "(?:\\"|""|[^"])*"
        """)]
    private static partial Regex Quoted();
}
