using System.CommandLine;

namespace Dornapel.Desktop;

/// <summary>
/// Only the line in the help: the server is a program of its own, which the script ./play starts in the place of this one.
/// </summary>
internal static class ServeCommand
{
    public static Command Create()
    {
        var command = new Command("serve", "Run a server for players on several machines; ./play serve --help says how.");
        command.SetAction(_ =>
        {
            Console.Error.WriteLine("The word serve comes first: ./play serve --help");
            return 1;
        });
        return command;
    }
}
