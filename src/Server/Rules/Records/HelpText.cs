namespace Dornapel.Server;

/// <summary>"2/5/{1_A:7},{2_B:9},": in a request for lives, how many have helped of how many, and each with his moment.</summary>
internal static class HelpText
{
    private const int LongestMoment = 20;

    /// <summary>The new text is the old one with one more help, by this player.</summary>
    public static bool IsWithHelpOf(string? player, string old, string now)
    {
        if (old.Split('/') is not [_, var total, .. { Length: < 2 } rest]) return false;
        var helps = rest.FirstOrDefault("");
        var number = helps.Count(c => c == '{') + 1;
        var start = $"{number}/{total}/{helps}{{{number}_{player}:";
        return now.StartsWith(start, StringComparison.Ordinal) && now.EndsWith("},", StringComparison.Ordinal)
            && now[start.Length..^2] is { Length: <= LongestMoment } moment && moment.All(char.IsAsciiDigit);
    }
}
