using System.Globalization;

namespace Dornapel.Server;

/// <summary>"2/5/{1_A:7},{2_B:9},": in a request for lives, how many have helped of how many, and each with his moment.</summary>
internal static class HelpText
{
    /// <summary>
    /// The new text is the old one with one more help, by this player. A moment that a game can't read, or writes otherwise, would spoil
    /// the text for all who help after him.
    /// </summary>
    /// <param name="days">So many days old is the request. He helps once a day, or he could use it up alone.</param>
    public static bool IsWithHelpOf(string? player, string old, string now, long days)
    {
        if (old.Split('/') is not [_, var total, .. { Length: < 2 } rest]) return false;
        var helps = rest.FirstOrDefault("");
        if (helps.Split($"_{player}:").Length > 1 + days) return false;
        var number = helps.Count(c => c == '{') + 1;
        var start = $"{number}/{total}/{helps}{{{number}_{player}:";
        return now.StartsWith(start, StringComparison.Ordinal) && now.EndsWith("},", StringComparison.Ordinal)
            && now[start.Length..^2] is var moment && long.TryParse(moment, NumberStyles.None, null, out var ticks) && moment == $"{ticks}";
    }
}
