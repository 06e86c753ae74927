using System.Globalization;

namespace Dornapel.Game.Editor;

/// <summary>Where a level is stored: under its number, or in a file of its own.</summary>
/// <param name="Number">0 for a file.</param>
public sealed record LevelAddress(int Number, string? File = null)
{
    public const int MaxNumber = 99_999;

    public string LevelFileName => File is null ? $"{Number}.json" : Path.GetFileName(File);

    /// <summary>Reads the address from a command line: a number, a level's long name, or a file.</summary>
    public static LevelAddress Of(string level) => GetNumbericLevelNumber(level) is { } number ? new(number) : new(Number: 0, File: level);

    /// <summary>Reads "12", or a level's long name such as "Master_12_WXYZ". Null for any other text.</summary>
    private static int? GetNumbericLevelNumber(string name) =>
        int.TryParse(name.Replace("Master_", "").Replace("_WXYZ", ""), NumberStyles.None, CultureInfo.InvariantCulture, out var number)
            ? number : null;
}
