/*
 * Groups the designers' tools under one command: tables as JSON, writing CSV rows, padding
 * pictures, and searching levels and tile maps. Each builder declares its arguments and hands
 * WithAction a function that returns the lines to print. WithAction prints them and turns errors
 * of format into a message and exit code 1, so a tool reports bad input by throwing
 * FormatException. Tools that read several files wrap the reading in WithFileName, which puts the
 * file's name into that message.
 */
using System.CommandLine;
using System.Text.Json;
using System.Text.Json.Nodes;
using Dornapel.Game.Board;
using Dornapel.Game.DevTools;
using Dornapel.Game.Foundation;
using Dornapel.Game.Levels;
using Dornapel.Platform.Art;
using Dornapel.Platform.Logging;
using Dornapel.Platform.Outside;
using Dornapel.Platform.Storage;

namespace Dornapel.Desktop;

/// <summary>Small tools for designers: tables, pictures and level designs.</summary>
internal static class ToolCommand
{
    private static readonly JsonSerializerOptions Json = new() { WriteIndented = true };

    public static Command Create() => new("tool", "Small tools for designers.") { Table(), Row(), Pad(), Levels(), Obstacles(), Tiles() };

    private static Command Table()
    {
        var source = new Argument<string>("TABLE") { Description = "A CSV file, or its address." };
        // The help lists the reward columns from the reader's own table, so it stays right when a
        // column is added there.
        var rewards = string.Join(", ", RewardDataReader.Columns.Select(column => $"{column.Column} ({column.Kind})"));
        var form = new Option<string>("--as")
        {
            Description = $"The kind of table. The columns of goals are {nameof(RewardDataReader.Target)} and the rewards: {rewards}.",
            DefaultValueFactory = _ => "rows",
        }.AcceptOnlyFromAmong("rows", "cards", "goals");
        var from = new Option<int>("--from") { Description = "Leave out this many rows at the top." }.AtLeast(0);
        var to = new Option<int>("--to") { Description = "The last row to print, counted from the top of the table." }.AtLeast(1);
        var add = new Option<RewardTypes?>("--add") { Description = "Add this reward to every goal, as in Coin.", HelpName = "REWARD" };
        var amount = new Option<int>("--amount") { DefaultValueFactory = _ => 1 }.AtLeast(1);
        return WithAction(new("table", "Print a table as JSON for assets/data.") { source, form, from, to, add, amount }, call =>
        {
            using var downloads = new WebDownloads();
            // The action is synchronous, so it blocks here until the text has been read or
            // downloaded.
            var text = new SheetDataSo(call.GetRequiredValue(source), downloads).ReadText().GetAwaiter().GetResult();
            // The common type object lets one window and one serializer call serve all three
            // forms; the serializer then writes each row by its run-time type.
            IReadOnlyList<object> rows = call.GetValue(form) switch
            {
                "cards" => CardCollectionDataCSVParser.OnParseCSVData(text),
                "goals" => Goals(RewardTable.Read(text)),
                _ => CSVParser.ParseCSV(text),
            };
            // Without --to the value is 0, which can't be typed, and the window stays open to the
            // end.
            var lastRow = call.GetValue(to) > 0 ? call.GetValue(to) : int.MaxValue;
            // Both limits count from the top of the table: --from 2 --to 5 leaves rows 3, 4 and 5,
            // not five rows.
            var window = new CsvParserIndexFilter(_filterIndexFromSheet: true, _startIndex: call.GetValue(from), _endIndex: lastRow);
            return [JsonSerializer.Serialize(window.Take(rows), Json)];

            List<RewardTable.Goal> Goals(RewardTable table)
            {
                // The reward is added before the window is cut, so it goes into the whole table.
                // Without --add, the amount has no effect.
                if (call.GetValue(add) is { } kind) table.AddIntoData(kind, call.GetValue(amount));
                return table.Goals;
            }
        });
    }

    private static Command Row()
    {
        var file = new Argument<string>("TABLE");
        var cells = new Argument<string[]>("CELLS") { Arity = ArgumentArity.OneOrMore };
        var at = new Option<string?>("--at") { Description = "The first cell, as in B3. Without it, the row is added at the end." };
        return WithAction(new("row", "Write a row into a CSV file.") { file, cells, at }, call =>
        {
            // Writing a sheet downloads nothing.
            var sheet = new SheetDataSo(call.GetRequiredValue(file), new FakeOutside());
            if (call.GetValue(at) is { } cell) sheet.WriteToSheet(call.GetRequiredValue(cells), cell);
            else sheet.AppendToSheet(call.GetRequiredValue(cells));
            // There is nothing to print; the exit code 0 tells of success.
            return [];
        });
    }

    private static Command Pad()
    {
        var files = new Argument<string[]>("PICTURES") { Arity = ArgumentArity.OneOrMore };
        var ratio =
            new Option<int>("--ratio") { Description = "Make both sides multiples of this.", DefaultValueFactory = _ => 4 }.AtLeast(1);
        var longerSide = new Option<int>("--at-size")
        {
            Description = "For pictures that will be shrunk: the length of their longer side then. The shrunk sides will be the multiples.",
        }.AtLeast(0);
        // Select is lazy, so each picture is read, padded and reported in turn. If the third is
        // broken, the first two are already written.
        return WithAction(new("pad", "Write NAME.padded.png beside each picture that needs it.") { files, ratio, longerSide }, call =>
            call.GetRequiredValue(files).Select(file =>
            {
                var converter = new SpriteCompressionResolutionConverter(call.GetValue(ratio), call.GetValue(longerSide));
                var picture = File.ReadAllBytes(file);
                // Null means that the picture needs no padding, and then no file is written.
                var png = WithFileName(file, () => PngCanvas.Pad(picture, converter.ConvertSpritesAccordingToTargetResolution));
                if (png is null) return $"{file} fits as it is.";
                // The picture itself stays as it is: a/b.png gives a/b.padded.png. An older padded
                // file of that name is replaced.
                var padded = Path.ChangeExtension(file, ".padded.png");
                File.WriteAllBytes(padded, png);
                // Whole division rounds down, so a file of 1500 bytes is shown as 1Kb.
                return $"{png.Length / 1024}Kb was saved as: {padded}";
            }));
    }

    private static Command Levels() => WithAction(new("levels", "Read every level of the game, and count them."), call =>
        [$"Found total levels {new UnknownItemCodeFinder(LevelFolder.Open(StartOptions.From(call).Log)).LoadAllLevels().Count}"]);

    private static Command Obstacles()
    {
        // The range stays required here, unlike in simulate, since this tool has no other way to
        // name levels.
        var levels = SimulateCommand.Levels();
        levels.Description = "The levels to search, as in 7 or 1-30.";
        var except = new Option<ObstacleItemType[]>("--except") { Description = "Ignore these obstacles, by name or number." };
        // Allows several values after one --except, as in --except 3 5, without repeating the
        // option.
        except.AllowMultipleArgumentsPerToken = true;
        return WithAction(new("obstacles", "List the levels that have any obstacle.") { levels, except }, call =>
        {
            var all = LevelFolder.Open(StartOptions.From(call).Log);
            var (first, last) = call.GetValue(levels);
            var found = new UnknownItemCodeFinder(all).FindAllLevelsWithBlock(first, last, call.GetValue(except) ?? []);
            // An empty text means that nothing was found. The lines below then tell apart levels
            // without such obstacles, which is a normal answer, and numbers that have no level,
            // which is an error.
            if (found != "") return [found];
            var hasLevels = Enumerable.Range(first, last - first + 1).Any(number => all.DirectGetLevelFromResource(number) is not null);
            if (!hasLevels) throw new FormatException("There are no levels of these numbers.");
            return ["None of these levels has such an obstacle."];
        });
    }

    private static Command Tiles()
    {
        var files = new Argument<string[]>("MAPS") { Arity = ArgumentArity.OneOrMore };
        var find = new Option<int[]>("--find") { Description = "List only the maps that have this tile." };
        return WithAction(new("tiles", "List the contents of level designs that were drawn as tile maps.") { files, find }, call =>
        {
            // Nothing is read yet: Map runs when the next line spreads the sequence. A broken map
            // therefore stops the command before any listing.
            var named = call.GetRequiredValue(files).Select(file => (Path.GetFileNameWithoutExtension(file), Map(file)));
            var maps = new TestModule([.. named]);
            // Each line of the result names the first of the tiles, even if the map has only another one.
            string[] lines = call.GetValue(find) is [var first, ..] ids
                ? [.. maps.CheckObjectApperasOnWhichLevel(ids, nameOfitem: $"{TestModule.MapValue(first)}")]
                : [.. maps.GetIDWithLevel(), .. maps.GetAllTargetNames(), .. maps.GetUniqueGidFromGroup(), .. maps.GetUniqueIdFromGroup()];
            // Without --find, the four listings are joined into one, so this answer appears only
            // if all of them are empty.
            return lines is [] ? ["Nothing was found in them."] : lines;
        });

        // The parsed tree is thrown away. Parsing only checks the file, and TestModule gets the
        // text itself.
        static string Map(string file)
        {
            var text = File.ReadAllText(file);
            // Reports a file that isn't valid JSON.
            WithFileName(file, () => JsonNode.Parse(text));
            return text;
        }
    }

    /// <summary>Adds the file's name to an error, because a command may read several files.</summary>
    private static T WithFileName<T>(string file, Func<T> read)
    {
        try
        {
            return read();
        }
        catch (Exception broken) when (broken is FormatException or JsonException)
        {
            // A JsonException becomes a FormatException too, which WithAction catches. The first
            // error is kept inside, and errors of other kinds, such as a missing file, pass
            // through without a name added.
            throw new FormatException($"{file}: {broken.Message}", broken);
        }
    }

    private static Command WithAction(Command command, Func<ParseResult, IEnumerable<string>> run)
    {
        command.SetAction(call =>
        {
            try
            {
                // The loop must stay inside the try: a lazy sequence does its work, and throws,
                // while it is being printed. Lines printed before an error remain.
                foreach (var line in run(call)) Console.WriteLine(line);
                return 0;
            }
            catch (Exception broken) when (broken is FormatException or JsonException)
            {
                // Only the message is shown, as these errors come from the input. Exceptions of
                // other kinds leave this action.
                Console.Error.WriteLine(broken.Message);
                return 1;
            }
        });
        return command;
    }
}
