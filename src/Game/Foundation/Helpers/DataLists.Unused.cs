using System.Globalization;

namespace Dornapel.Game.Foundation;

/// <summary>Converts text that a designer has pasted from a spreadsheet to a list, with an entry for each line.</summary>
public static class DataLists
{
    public static List<string> ParseStringData(string text) =>
        [.. text.ReplaceLineEndings("\n").Split('\n', StringSplitOptions.RemoveEmptyEntries)];

    /// <summary>Reads only the digits of each line.</summary>
    /// <exception cref="FormatException">A line has no digits.</exception>
    public static List<int> OnParseIntData(string text) =>
        ParseStringData(text).ConvertAll(line => int.Parse(string.Concat(line.Where(char.IsAsciiDigit)), CultureInfo.InvariantCulture));

    /// <summary>Converts a list to text for the clipboard.</summary>
    public static string PrintData<T>(IEnumerable<T> list) => string.Concat(list.Select(entry => $"{entry}\n"));
}
