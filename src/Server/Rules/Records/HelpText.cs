using System.Globalization;

namespace Dornapel.Server;

/// <summary>
/// The text of a request for lives, such as "2/5/{1_A:7},{2_B:9},": two of five have helped, A at the time 7 and B at 9.
/// </summary>
internal static class HelpText
{
    /// <summary>Whether the new text is the old one with one more help by this player.</summary>
    /// <param name="days">The age of the request in days. A player may help only once a day, and so can't give all of the help.</param>
    public static bool IsWithHelpOf(string? player, string oldText, string newText, long days)
    {
        // The text has two or three parts: until somebody has helped, the last one is missing or empty.
        if (oldText.Split('/') is not [_, var total, .. { Length: < 2 } rest]) return false;
        var helps = rest.FirstOrDefault("");
        var earlierHelps = helps.Split($"_{player}:").Length - 1;
        if (earlierHelps > days) return false;

        var number = helps.Count(c => c == '{') + 1;
        var start = $"{number}/{total}/{helps}{{{number}_{player}:";
        if (!newText.StartsWith(start, StringComparison.Ordinal) || !newText.EndsWith("},", StringComparison.Ordinal)) return false;
        // A time in a form that no game writes would spoil the text for later helpers.
        var time = newText[start.Length..^2];
        return long.TryParse(time, NumberStyles.None, null, out var ticks) && time == $"{ticks}";
    }
}
