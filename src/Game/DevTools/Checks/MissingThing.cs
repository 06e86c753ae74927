using System.Text.RegularExpressions;

namespace Dornapel.Game.DevTools.Checks;

/// <summary>Describes missing things, so that several checks that find the same one can be told by their words.</summary>
internal static partial class MissingThing
{
    public static string Picture(string name) => $"there is no picture art/{name}.svg. Draw it, or name another.";

    public static string Sound(string name) => $"there is no sound sounds/{name}.ogg. Add it, or name another.";

    public static string Text(string key) => $"there is no text \"{key}\" in texts/English.json. Write it, or name another.";

    /// <summary>Leaves out the faults that only follow from an unreadable file, and further ones about the same missing thing.</summary>
    public static IEnumerable<string> LeaveOutRepeated(IEnumerable<string> faults, IEnumerable<string> unreadableFiles) => faults
        .Where(fault => !fault.Contains(UnreadableFiles.UnknownLetter) && !unreadableFiles.Any(file => FollowsFrom(file, fault)))
        .DistinctBy(fault => Name().Match(fault) is { Success: true } name ? name.Groups["name"].Value : fault);

    // An unreadable file seems to lack everything that it holds.
    private static bool FollowsFrom(string file, string fault) =>
        fault.Contains(file) || file.StartsWith("clips/", StringComparison.Ordinal) && fault.Contains("there is no clip");

    // A clip may also be one for all things, as in "there is no clip Box1/Break and no */Break".
    [GeneratedRegex("""no (picture art/|sound sounds/|text "|particles |animation |\*/)(?<name>.+?)(\.svg|\.ogg|"|\. |,)""")]
    private static partial Regex Name();
}
