/*
 * Examines the level files first as a set, for gaps in the numbers and levels beyond the last, and
 * then one by one, with many at the same time. For a single level, the private FindFaults goes
 * from cheap to costly: reading, the shape of the rows, rules about the board and goals, and
 * finally plays by robots. It stops early where a fault would make the later steps misleading.
 * FindAllFaults does the same for one file and adds the checks of its keys and texts. What the
 * plays log reaches the right level through faultsInLog.
 */
using System.Collections.Concurrent;
using Dornapel.Game.DevTools.Analysis;
using Dornapel.Game.Foundation;
using Dornapel.Game.Levels;
using Dornapel.Game.Levels.Data;
using Dornapel.Platform.Art;
using Dornapel.Platform.Clips;
using Dornapel.Platform.Logging;
using Dornapel.Platform.Storage;

namespace Dornapel.Game.DevTools.Checks;

/// <summary>Checks that every level can be read, is reached by players, holds enough for its goals, and can be won.</summary>
public sealed class LevelFilesCheck : IAssetCheck
{
    /// <summary>
    /// The faults that plays write to the log, such as a missing clip or a block without room. Levels are played at the same time, so each
    /// has its own list.
    /// </summary>
    private readonly AsyncLocal<ConcurrentQueue<string>?> faultsInLog = new();

    /// <summary>
    /// Set by FindFaults before the levels are shared out among threads, so that all of them use
    /// the same robots. It stays null if only FindAllFaults is called.
    /// </summary>
    private LevelProof? robots;

    /// <summary>
    /// Looks up the queue when a line arrives, not when the log is created, so one log can serve
    /// many levels. A line that arrives where no queue is set is dropped.
    /// </summary>
    private Log Listener => Log.OfFaults(line => faultsInLog.Value?.Enqueue(line));

    public IEnumerable<Fault> FindFaults(AssetFiles assets)
    {
        var levels = new SortedDictionary<int, LevelText>();
        foreach (var file in assets.Find("levels", ".json"))
        {
            var number = Path.GetFileNameWithoutExtension(file).ParseOrDefault();
            // Only the plain form of a number counts. "levels/007.json" gives 7 but isn't
            // "levels/7.json", so it is passed over, and no number can be added twice.
            if (file == $"levels/{number}.json") levels.Add(number, new(file, assets.Read(file), number));
        }

        // Without any levels this is 0, and the range below is empty. With files 1, 2 and 5 and a
        // last level of 4, the range ends at 4, so 3 and 4 are reported.
        var highestNumber = levels.Keys.DefaultIfEmpty().Max();
        foreach (var missing in Enumerable.Range(1, Math.Min(highestNumber, LastLevel(assets))).Except(levels.Keys))
            yield return $"levels/{missing}.json: the file is missing, so players can't get past it. "
                + "Create it, or renumber the later levels.";

        foreach (var fault in FindUnplayed(assets, levels.Values)) yield return fault;

        robots = CreateRobots(assets);
        // The levels are checked in parallel, but AsOrdered keeps their faults in the order of the
        // level numbers.
        foreach (var fault in levels.Values.AsParallel().AsOrdered().SelectMany(level => FindFaults(assets, level))) yield return fault;
    }

    /// <summary>Finds the faults of one level, including those in its texts.</summary>
    public IReadOnlyList<string> FindAllFaults(AssetFiles assets, LevelText file) =>
    [
        .. RepeatedKeysCheck.FindFaults(file.Text).Select(fault => $"{file.Name}: {fault}"),
        .. FindUnplayed(assets, [file]),
        .. FindFaults(assets, file),
        .. TextsCheck.FindFaults(assets, file).Select(fault => fault.Text),
    ];

    private static int LastLevel(AssetFiles assets) =>
        new GameConfigManager(assets.ReadIfThere("data/settings.json"), Log.Silent).LastLevel;

    // Levels that players can't reach are reported together, because there may be many of them while MaxLevel is lowered.
    private static IEnumerable<string> FindUnplayed(AssetFiles assets, IEnumerable<LevelText> levels)
    {
        var last = LastLevel(assets);
        var unplayed = levels.Where(level => level.Number > last).ToList();
        if (unplayed.Count == 0) yield break;
        // The first level stands for all: with three unplayed levels, its name is followed by "and
        // 2 more".
        var others = unplayed.Count == 1 ? "" : $" and {unplayed.Count - 1} more";
        yield return $"{unplayed[0].Name}{others}: the game ends with level {last}, so players never get here. "
            + "Raise MaxLevel in data/settings.json and MaxPlayableLevel in Globalvariables.cs.";
    }

    private LevelProof CreateRobots(AssetFiles assets) => new(ClipLibrary.Load(assets, Listener), Listener);

    private IReadOnlyList<string> FindFaults(AssetFiles assets, LevelText text)
    {
        var file = text.Name;
        var misspelt = LevelReader.FindUnknownFields(text.Text).Select(fault => $"{file}: {fault}");
        CandyLevelData level;
        try
        {
            level = text.Read();
        }
        catch (BrokenLevelException broken)
        {
            // Nothing further can be checked without a level. Union keeps a line once if both the
            // search for unknown fields and the reader give it.
            return [.. misspelt.Union(broken.Message.Split('\n'))];
        }
        LevelMovesHandler.Apply(assets, level, text.Number, Log.Silent);

        var faults = misspelt.ToList();
        var unevenRows = LevelMistakes.FindUnevenRows(level).Select(fault => $"{file}: {fault}").ToList();
        // The holes at the ends of short rows would cause further faults.
        if (unevenRows.Count > 0) return [.. faults, .. unevenRows];

        using var gallery = new Gallery(assets.PathOf("art"), cacheFolder: null, Log.Silent);
        faults.AddRange(LevelMistakes.Find(level, text.Number, gallery).Select(fault => $"{file}: {fault}"));
        var validation = EditorTargetValidationService.ValidateTargets(level);
        const string sizeRule = "All areas have the size of the first.";
        foreach (var problem in validation.Message.Split('\n', StringSplitOptions.RemoveEmptyEntries))
        {
            // The validation returns one text with a problem on each line. The start of the line
            // is all that tells the two kinds apart, so this must change together with the wording
            // there.
            var isAboutSize = problem.StartsWith("Check area", StringComparison.Ordinal);
            var remedy = isAboutSize ? sizeRule : "Put more on the board, or ask for less.";
            faults.Add($"{file}: {problem} {remedy}");
        }
        faults.AddRange(GoalCheck.FindFaults(level).Select(fault => $"{file}: {fault}"));

        var dry = UnfedSquares.Find(level);
        if (dry.Count > 0)
            faults.Add(
                $"{file}: {string.Join(' ', dry)}: nothing ever falls in here. "
                + "Give it a portal, or a spawner below a hole, or change the outline.");
        faults.AddRange(Nooks.Find(level).Select(nook =>
            $"{file}: {nook}: sweets that must leave at an exit can get stuck here. Write exitPoint, or change the outline."));

        var logged = new ConcurrentQueue<string>();
        // The value belongs to the current flow of execution and passes to tasks started from it,
        // so levels on other threads don't see this queue. It must be set before the robots play.
        faultsInLog.Value = logged;
        // Robots are created here for a caller that checks a single level. AddRange goes through
        // everything that Try finds, so the plays are over before the next line reads the queue.
        faults.AddRange((robots ?? CreateRobots(assets)).Try(level).Select(found => $"{file}: {found.Text} {found.Remedy}".TrimEnd()));
        // Several plays of a level may log the same line, which is reported once.
        faults.AddRange(logged.Distinct().Select(line => $"{file}: while it is played: {line}"));
        return faults;
    }
}
