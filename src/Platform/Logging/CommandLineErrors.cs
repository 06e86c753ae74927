using System.CommandLine;
using System.CommandLine.Help;
using System.CommandLine.Parsing;

namespace Dornapel.Platform.Logging;

/// <summary>Explains in one line what is wrong with a command line, and how to get help.</summary>
public static class CommandLineErrors
{
    /// <param name="mayBeEmpty">Options and arguments for which an empty word is valid.</param>
    /// <returns>Null if nothing is wrong.</returns>
    public static string? Find(ParseResult call, params string[] mayBeEmpty)
    {
        if (call.Action is HelpAction) return null;
        var nameWithoutValue = Words(call.CommandResult)
            .FirstOrDefault(option => LacksValue(option) && !mayBeEmpty.Contains(option.Name)).Name;
        if (nameWithoutValue is null && call.Errors.Count == 0) return null;
        var message = nameWithoutValue is null ? call.Errors[0].Message : $"{nameWithoutValue} is given no value: is a variable not set?";

        // The library's messages name types of the code, and list choices on separate lines.
        var lines = message.Split(" as expected type ")[0].Split(['\n', '\r', '\t'], StringSplitOptions.RemoveEmptyEntries);
        var sentence = $"{lines[0]} {string.Join(", ", lines[1..])}".Trim();
        var fullStop = sentence[^1] is '.' or '?' ? "" : ".";
        return $"{sentence}{fullStop} {NameOf(call.CommandResult)} --help lists what can be asked for.";
    }

    /// <summary>Whether the value is empty, or the next option was taken for it. Both happen when a shell variable isn't set.</summary>
    private static bool LacksValue((string Name, string Word) option) =>
        string.IsNullOrWhiteSpace(option.Word) || (option.Name.StartsWith('-') && option.Word.StartsWith("--", StringComparison.Ordinal));

    /// <summary>The words given for the options and arguments of a command, and of the commands that it belongs to.</summary>
    private static IEnumerable<(string Name, string Word)> Words(CommandResult? command)
    {
        for (; command is not null; command = command.Parent as CommandResult)
            foreach (var part in command.Children)
            {
                if (part is CommandResult) continue;
                var name = part is OptionResult option ? option.Option.Name : ((ArgumentResult)part).Argument.Name;
                foreach (var word in part.Tokens) yield return (name, word.Value);
            }
    }

    private static string NameOf(CommandResult command) => command.Parent is CommandResult parent
        ? $"{NameOf(parent)} {command.Command.Name}"
        : ((RootCommand)command.Command).HelpName ?? command.Command.Name;
}
