using System.CommandLine;

namespace Dornapel.Desktop;

/// <summary>
/// Lists the server and the measurements in the help. They are separate programs, which ./play starts instead of this one if their name
/// comes first.
/// </summary>
internal static class OtherProgram
{
    public static Command Command(string name, string project, string description)
    {
        var command = new Command(name, description);
        command.SetAction(_ =>
        {
            Console.Error.WriteLine($"Put {name} first, as in ./play {name}, or use dotnet run -c Release --project {project}");
            return 1;
        });
        return command;
    }
}
