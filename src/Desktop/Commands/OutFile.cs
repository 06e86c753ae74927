using System.CommandLine;

namespace Dornapel.Desktop;

internal static class OutFile
{
    /// <summary>Returns the file that a command writes, and refuses a folder.</summary>
    public static string From(ParseResult call, Argument<string> file)
    {
        var path = call.GetRequiredValue(file);
        if (!Directory.Exists(path) && !Path.EndsInDirectorySeparator(path)) return path;
        var name = StartOptions.From(call).SceneName is { } scene ? scene + Path.GetExtension(file.Name) : file.Name.ToLowerInvariant();
        throw new IOException($"{path} is a folder. Name the file to write, as in {Path.Combine(path, name)}.");
    }
}
