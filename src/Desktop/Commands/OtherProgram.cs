using System.CommandLine;

namespace Dornapel.Desktop;

/// <summary>
/// Only the lines in the help: the server and the measurements are programs of their own, which the script ./play starts in the place
/// of this one.
/// </summary>
internal static class OtherProgram
{
    public static Command Command(string name, string description)
    {
        var command = new Command(name, description);
        command.SetAction(_ =>
        {
            Console.Error.WriteLine($"The word {name} comes first: ./play {name} --help");
            return 1;
        });
        return command;
    }
}
