/*
 * Lets a robot play each named level many times and reports how the plays went. The action in
 * Create turns the options into level names, and its local function Simulate plays one level,
 * prints or collects the result, and adds to the counts that the action shares with it. Results go
 * to the standard output; progress, notes and the closing line go to the error output, so that the
 * results can be piped. The exit code is 1 if a level couldn't be read or if plays were stuck or
 * broken.
 */
using System.CommandLine;
using System.CommandLine.Parsing;
using System.Diagnostics;
using System.Globalization;
using System.Text.Json;
using System.Text.Json.Serialization;
using Dornapel.Game.Board;
using Dornapel.Game.DevTools.Analysis;
using Dornapel.Game.DevTools.Robots;
using Dornapel.Game.Levels;
using Dornapel.Platform.Logging;
using Dornapel.Platform.Storage;

namespace Dornapel.Desktop;

/// <summary>Lets robots play levels, and prints a line of results for each level.</summary>
internal static class SimulateCommand
{
    /// <summary>
    /// Copies the common options, so the added converters don't change JsonForms.Printed. Enums are
    /// written by name and squares as text.
    /// </summary>
    private static readonly JsonSerializerOptions Json =
        new(JsonForms.Printed) { Converters = { new JsonStringEnumConverter(), new SquareConverter() } };

    /// <summary>
    /// Makes a new option at each call, because the callers change it: simulate makes it optional,
    /// and the obstacles tool gives it another description. One shared instance would carry such a
    /// change into the other command.
    /// </summary>
    public static Option<(int First, int Last)> Levels() => new("--levels")
    {
        Description = "The levels to play, as in 7 or 1-30.",
        HelpName = "A-B",
        CustomParser = ReadRange,
        Required = true,
    };

    public static Command Create()
    {
        var levels = Levels();
        // The validator below accepts a single level in place of the range, so the parser must not
        // insist on the range.
        levels.Required = false;
        var agent = new Option<AIAgentKind>("--agent") { Description = "The robot.", DefaultValueFactory = _ => AIAgentKind.Professional };
        agent.AcceptOnlyFromAmong(StringComparer.OrdinalIgnoreCase, Enum.GetNames<AIAgentKind>());
        var runs = CountOption("--runs", 200, "The number of plays of each level.");
        var jobs = CountOption("--jobs", Environment.ProcessorCount, "The number of plays at the same time.");
        // Left out, this gives 0, which AtLeast(1) doesn't let anyone type. So 0 in MaximumMoves
        // means that no number was given.
        var moves = new Option<int>("--moves")
        {
            Description = "Play with this many moves instead of the level's own.",
            HelpName = "M",
        }.AtLeast(1);
        var report = new Option<string?>("--report")
        {
            Description = "Write a table of all plays of each level into this folder.",
            HelpName = "DIR",
        };
        var json = new Option<bool>("--json") { Description = "Print JSON, with every play." };
        var command = new Command("simulate", "Let robots play levels, to see how hard they are.")
        {
            levels, agent, runs, jobs, moves, report, json,
        };
        command.Validators.Add(given =>
        {
            // Exactly one of the two options says what to play.
            var hasRange = given.GetResult(levels) is not null;
            var hasLevel = StartOptions.NamesLevel(given);
            // Equal flags mean both or neither, and both cases are errors.
            if (hasRange == hasLevel)
                given.AddError("Name either --levels, as in 7 or 1-30, or one --level: its number, or its file.");
        });
        command.SetAction(call =>
        {
            var options = StartOptions.From(call);
            // One simulator serves all the levels, so the clips are read once.
            var simulator = new LevelSimulator(LevelFolder.ReadClips(options.Log), options.Log);
            // The folder is made first, so that a wrong path fails before an hour of play.
            if (call.GetValue(report) is { } tables) Directory.CreateDirectory(tables);
            var isForPrograms = call.GetValue(json);
            // With object as the element type, the serializer writes the fields of each element's
            // run-time type, here an anonymous one.
            var results = new List<object>();
            var played = 0;
            var faults = 0;
            var watch = Stopwatch.StartNew();
            if (!isForPrograms) Console.WriteLine(LevelSummary.Header);
            // This is (0, 0) when --levels is missing. The validator has then made sure of a
            // single level, and the range isn't used.
            var (first, last) = call.GetValue(levels);
            IEnumerable<string> names =
                options.Level is { } level ? [level] : Enumerable.Range(first, last - first + 1).Select(number => $"{number}");
            foreach (var name in names)
            {
                // A broken level is reported and counted, and the others are still played. If
                // level 6 is missing in 5-7, levels 5 and 7 are played and the exit code is 1.
                try
                {
                    Simulate(new(LevelFolder.Read(name, options.Log), LevelFolder.Find(name).Number)
                    {
                        Agent = call.GetValue(agent),
                        AIautoPlayRepeatAmount = call.GetValue(runs),
                        Seed = options.Seed,
                        MaximumMoves = call.GetValue(moves),
                    });
                }
                catch (BrokenLevelException broken)
                {
                    Console.Error.WriteLine(broken.Message);
                    faults++;
                }
            }
            // The JSON is one array, so it can be printed only after the last level.
            if (isForPrograms) Console.WriteLine(JsonSerializer.Serialize(results, Json));
            // The invariant culture keeps the decimal point the same on every machine.
            Console.Error.WriteLine(string.Create(CultureInfo.InvariantCulture,
                $"Played {played} times in {watch.Elapsed.TotalSeconds:0.0} s: {played / watch.Elapsed.TotalSeconds:0} a second."));
            return faults > 0 ? 1 : 0;

            void Simulate(MatchLevelCheckSettings settings)
            {
                // Taken before the play, because the report holds both start and end.
                var start = Now;
                var plays = Play(simulator, settings, call.GetValue(jobs));
                var summary = LevelSummary.Of(settings, plays);
                if (isForPrograms) results.Add(new { summary, plays = plays.Select(FieldsOf) });
                else Console.WriteLine(summary);
                foreach (var play in plays.Where(play => play.Note is not null))
                    Console.Error.WriteLine($"{NameOf(settings)}, seed {play.Seed}: {play.Note}");
                // Each table is written as soon as its level is done, so stopping a long run keeps
                // the earlier ones.
                if (call.GetValue(report) is { } folder) WriteReport(folder, settings, plays, start);
                played += plays.Count;
                faults += summary.Stuck + summary.Broken;
            }
        });
        return command;
    }

    /// <summary>
    /// This list decides what the JSON shows of a play. A new field of the report stays out until
    /// it is named here.
    /// </summary>
    private static object FieldsOf(Match3LevelCheckRunReport play) =>
        new { play.Seed, play.PlayResult, play.MovesPerformed, play.MovesLeft, play.GoalsLeft, play.Fingerprint, play.Note };

    private static long Now => TimeProvider.System.GetUtcNow().ToUnixTimeSeconds();

    private static IReadOnlyList<Match3LevelCheckRunReport> Play(LevelSimulator simulator, MatchLevelCheckSettings settings, int jobs)
    {
        var done = 0;
        var plays = simulator.StartLevelTest(settings, jobs, () =>
        {
            // Plays run at the same time, so the callback may come from several threads. The
            // returned count is used, not done itself, which another thread may have raised since.
            var count = Interlocked.Increment(ref done);
            Show($"{NameOf(settings)}: {count} of {settings.AIautoPlayRepeatAmount}");
        });
        // Wipes the last progress text, so that the summary doesn't print over its remains.
        Show("");
        return plays;
    }

    private static string NameOf(MatchLevelCheckSettings settings) => settings.LevelNo > 0 ? $"Level {settings.LevelNo}" : "Your level";

    private static void WriteReport(
        string folder, MatchLevelCheckSettings settings, IReadOnlyList<Match3LevelCheckRunReport> plays, long start)
    {
        // The start in seconds keeps a later run from overwriting the table of an earlier one.
        var name = $"{settings.LevelType}-{settings.LevelNo}-{settings.Agent}-{start}.csv";
        File.WriteAllText(Path.Combine(folder, name), AnalysisReport.Create(settings, plays, start, Now));
    }

    private static void Show(string progress)
    {
        // Padding to 40 characters covers a longer text from before, and the last \r puts the
        // cursor back for the next one. Redirected output is left alone, as a file would collect
        // every update.
        if (!Console.IsErrorRedirected) Console.Error.Write($"\r{progress,-40}\r");
    }

    private static Option<int> CountOption(string name, int usual, string description) =>
        new Option<int>(name) { Description = description, HelpName = "K", DefaultValueFactory = _ => usual }.AtLeast(1);

    /// <summary>
    /// A single number is both ends: 7 gives (7, 7), and 1-30 gives (1, 30). Refused are 0, 30-1,
    /// 1-2-3 and -5, whose first part is empty; NumberStyles.None also rules out signs and spaces.
    /// Callers rely on 1 &lt;= first &lt;= last when they compute last - first + 1.
    /// </summary>
    private static (int First, int Last) ReadRange(ArgumentResult given)
    {
        var ends = given.Tokens[0].Value.Split('-');
        if (ends.Length <= 2 && int.TryParse(ends[0], NumberStyles.None, CultureInfo.InvariantCulture, out var first)
            && int.TryParse(ends[^1], NumberStyles.None, CultureInfo.InvariantCulture, out var last)
            && first >= 1 && first <= last) return (first, last);
        given.AddError("--levels takes a level or a range of them, as in 7 or 1-30.");
        return default;
    }

    /// <summary>Writes a square as the text "[column,row]".</summary>
    private sealed class SquareConverter : JsonConverter<MyBoardItemSquarePosition>
    {
        /// <summary>
        /// The options above only print, so no square is ever read back through this converter.
        /// </summary>
        public override MyBoardItemSquarePosition Read(ref Utf8JsonReader reader, Type type, JsonSerializerOptions options) =>
            throw new NotSupportedException();

        public override void Write(Utf8JsonWriter writer, MyBoardItemSquarePosition value, JsonSerializerOptions options) =>
            writer.WriteStringValue(value.ToString());
    }
}
