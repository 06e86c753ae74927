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
        var unset = Words(call.CommandResult).FirstOrDefault(given => IsUnset(given) && !mayBeEmpty.Contains(given.Name)).Name;
        if (unset is null && call.Errors.Count == 0) return null;
        var message = unset is null ? call.Errors[0].Message : $"{unset} is given no value: is a variable not set?";

        // The library's messages name types of the code, and list choices on separate lines.
        var lines = message.Split(" as expected type ")[0].Split(['\n', '\r', '\t'], StringSplitOptions.RemoveEmptyEntries);
        var sentence = $"{lines[0]} {string.Join(", ", lines[1..])}".Trim();
        var fullStop = sentence[^1] is '.' or '?' ? "" : ".";
        return $"{sentence}{fullStop} {NameOf(call.CommandResult)} --help lists what can be asked for.";
    }

    /// <summary>An unset shell variable gives an empty value, or, without quotes, makes the next option the value.</summary>
    private static bool IsUnset((string Name, string Word) given) =>
        string.IsNullOrWhiteSpace(given.Word) || (given.Name.StartsWith('-') && given.Word.StartsWith("--", StringComparison.Ordinal));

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
