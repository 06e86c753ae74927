using System.CommandLine;

namespace Dornapel.Desktop;

internal static class OutFile
{
    /// <summary>The file that a command is to write. A folder of that name can't be written over.</summary>
    public static string From(ParseResult call, Argument<string> file) => call.GetRequiredValue(file) is var path && Directory.Exists(path)
        ? throw new IOException($"{path} is a folder. Name the file to write, as in {Path.Combine(path, file.Name.ToLowerInvariant())}.")
        : path;
}
