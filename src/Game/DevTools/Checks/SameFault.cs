using System.Text.RegularExpressions;

namespace Dornapel.Game.DevTools.Checks;

/// <summary>Recognises faults that come from the same slip, so that it is reported only once.</summary>
internal static partial class SameFault
{
    /// <summary>Leaves out what only follows from an unreadable file, and further places that name the same missing file.</summary>
    public static IEnumerable<string> LeaveOut(IEnumerable<string> faults, IEnumerable<string> unreadableFiles) => faults
        .Where(fault => !fault.Contains(UnreadableFiles.UnknownLetter) && !unreadableFiles.Any(file => FollowsFrom(file, fault)))
        .DistinctBy(fault => MissingFile().Match(fault) is { Success: true } file ? file.Value : fault);

    // An unreadable file seems to lack everything that it holds.
    private static bool FollowsFrom(string file, string fault) =>
        fault.Contains(file) || file.StartsWith("clips/", StringComparison.Ordinal) && fault.Contains("there is no clip");

    [GeneratedRegex(@"(?<=there is no (picture|sound) )\S+\.(svg|ogg)|^\S+\.(svg|ogg)(?= is missing)")]
    private static partial Regex MissingFile();
}
