using System.CommandLine;
using System.CommandLine.Parsing;

namespace Dornapel.Desktop;

/// <summary>Says in one line what is wrong with a call, and where help is.</summary>
internal static class Misuse
{
    public static string Describe(ParseResult call)
    {
        // The library names types of the code, and lists choices one below the other.
        var lines = call.Errors[0].Message.Split(" as expected type ")[0].Split(['\n', '\r', '\t'], StringSplitOptions.RemoveEmptyEntries);
        var sentence = $"{lines[0]} {string.Join(", ", lines[1..])}".Trim();
        return $"{sentence.TrimEnd('.')}. {NameOf(call.CommandResult)} --help lists what can be asked for.";
    }

    private static string NameOf(CommandResult command) =>
        command.Parent is CommandResult above ? $"{NameOf(above)} {command.Command.Name}" : "./play";
}
