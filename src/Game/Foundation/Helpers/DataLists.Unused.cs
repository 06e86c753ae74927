using System.Globalization;

namespace Dornapel.Game.Foundation;

/// <summary>Makes lists of what a designer has pasted from a sheet, an entry a line.</summary>
public static class DataLists
{
    public static List<string> ParseStringData(string text) =>
        [.. text.ReplaceLineEndings("\n").Split('\n', StringSplitOptions.RemoveEmptyEntries)];

    /// <summary>Only the digits of each line count.</summary>
    /// <exception cref="FormatException">A line has none.</exception>
    public static List<int> OnParseIntData(string text) =>
        ParseStringData(text).ConvertAll(line => int.Parse(string.Concat(line.Where(char.IsAsciiDigit)), CultureInfo.InvariantCulture));

    /// <summary>The way back, for the clipboard.</summary>
    public static string PrintData<T>(IEnumerable<T> list) => string.Concat(list.Select(entry => $"{entry}\n"));
}
