using System.Text.Json;
using System.Text.RegularExpressions;
using Dornapel.Game.Foundation;
using Dornapel.Game.LevelScreens;
using Dornapel.Platform.Clips;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Storage;

namespace Dornapel.Game.DevTools.Checks;

/// <summary>Finds files that are missing or cut short, or that the game can't read for another reason.</summary>
internal static partial class UnreadableFiles
{
    /// <summary>Stands for bytes that aren't UTF-8.</summary>
    public const char UnknownLetter = '\ufffd';

    private static readonly string[] Endings = [".json", ".xml", ".txt"];

    /// <summary>Returns the names of the files, each with what is wrong.</summary>
    public static IReadOnlyDictionary<string, string> Find(AssetFiles assets)
    {
        var namedByProgram = ProgramStrings.Read().Where(text => FileName().IsMatch(text))
            .Select(name => Directory.Exists(assets.PathOf($"art/{name[..name.IndexOf('/')]}")) ? $"art/{name}" : name);
        var missing = namedByProgram.Concat(["bursts.json", "sounds/aliases.txt"]).Where(file => !assets.Has(file))
            .Select(file => (Name: file, Fault: "the file is missing. Bring it back."));
        var broken = Endings.SelectMany(ending => assets.Find("", ending)).AsParallel().AsOrdered()
            .Select(file => (Name: file, Fault: FindFault(file, assets.Read(file))));
        return missing.Concat(broken).Where(file => file.Fault != "").ToDictionary(file => file.Name, file => file.Fault);
    }

    private static string FindFault(string file, string text)
    {
        var unknownLetterAt = text.IndexOf(UnknownLetter);
        if (unknownLetterAt >= 0)
        {
            var line = text.AsSpan(0, unknownLetterAt).Count('\n') + 1;
            return $"line {line} has a letter that can't be read. Correct it, and save the file as UTF-8.";
        }
        if (!file.EndsWith(".json", StringComparison.Ordinal)) return "";
        try
        {
            using var document = JsonDocument.Parse(text, JsonForms.HandwrittenTree);
            if (file.StartsWith("clips/", StringComparison.Ordinal)) _ = ClipReader.Read(text, refusesUnknownFields: true);
            var fault = "";
            if (file == "bursts.json") _ = Figures.FromJson<Dictionary<string, Burst>>(text, out fault);
            if (file == $"art/{BoardViewSets.Listing.File}") _ = Figures.FromJson<BoardViewSets.Listing>(text, out fault);
            return fault;
        }
        catch (FormatException e)
        {
            return e.Message;
        }
        catch (JsonException e)
        {
            return $"line {e.LineNumber + 1} can't be read, or the file is cut short. {e.Message.Split(" LineNumber:")[0]}";
        }
    }

    /// <summary>
    /// The name of a file that the program reads, such as "texts/English.json". Those in the folder of pictures lack "art/".
    /// </summary>
    [GeneratedRegex(@"^[a-z]+/[\w-]+\.(json|ttf|xml)\z")]
    private static partial Regex FileName();
}
