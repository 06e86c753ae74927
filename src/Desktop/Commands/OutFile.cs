using System.CommandLine;

namespace Dornapel.Desktop;

internal static class OutFile
{
    /// <summary>The file that a command is to write. A folder can't be written over.</summary>
    public static string From(ParseResult call, Argument<string> file)
    {
        var path = call.GetRequiredValue(file);
        if (!Directory.Exists(path) && !Path.EndsInDirectorySeparator(path)) return path;
        var name = StartOptions.From(call).SceneName is { } scene ? scene + Path.GetExtension(file.Name) : file.Name.ToLowerInvariant();
        throw new IOException($"{path} is a folder. Name the file to write, as in {Path.Combine(path, name)}.");
    }
}
