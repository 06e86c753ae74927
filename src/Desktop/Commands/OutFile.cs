using System.CommandLine;

namespace Dornapel.Desktop;

internal static class OutFile
{
    /// <summary>Returns the file that a command writes, and refuses a folder.</summary>
    public static string From(ParseResult call, Argument<string> argument)
    {
        var path = call.GetRequiredValue(argument);
        if (!Directory.Exists(path) && !Path.EndsInDirectorySeparator(path)) return path;
        // The argument's name is itself an example, such as OUT.png.
        var placeholder = argument.Name.ToLowerInvariant();
        var example = StartOptions.From(call).SceneName is { } scene ? scene + Path.GetExtension(placeholder) : placeholder;
        throw new IOException($"{path} is a folder. Name the file to write, as in {Path.Combine(path, example)}.");
    }
}
