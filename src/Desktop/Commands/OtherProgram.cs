using System.CommandLine;

namespace Dornapel.Desktop;

/// <summary>
/// Only the lines in the help: the server and the measurements are programs of their own, which ./play starts in the place of this one
/// when their word comes first.
/// </summary>
internal static class OtherProgram
{
    public static Command Command(string name, string project, string description)
    {
        var command = new Command(name, description);
        command.SetAction(_ =>
        {
            Console.Error.WriteLine($"./play {name} starts it, with that word first; so does dotnet run -c Release --project {project}");
            return 1;
        });
        return command;
    }
}
