using System.Collections.Concurrent;
using System.Globalization;
using Dornapel.Game.DevTools.Analysis;
using Dornapel.Game.Levels;
using Dornapel.Game.Levels.Data;
using Dornapel.Platform.Clips;
using Dornapel.Platform.Logging;
using Dornapel.Platform.Storage;

namespace Dornapel.Game.DevTools.Checks;

/// <summary>Every level can be read, gives what its goals ask for, and can be won.</summary>
public sealed class LevelFilesCheck : IAssetCheck
{
    /// <summary>
    /// What a play has to say by the way is a fault as well: a clip that it looked for, a block that had no room. Levels are played side
    /// by side, so each has its own list.
    /// </summary>
    private readonly AsyncLocal<ConcurrentQueue<string>?> said = new();
    private LevelProof? robots;

    private Log Listener => Log.OfFaults(line => said.Value?.Enqueue(line));

    public IEnumerable<string> FindFaults(AssetFiles assets)
    {
        var numbers = new SortedSet<int>();
        foreach (var file in assets.Find("levels", ".json"))
            if (int.TryParse(Path.GetFileNameWithoutExtension(file), NumberStyles.None, CultureInfo.InvariantCulture, out var number))
                numbers.Add(number);
        foreach (var missing in Enumerable.Range(1, numbers.Max).Except(numbers))
            yield return $"levels/{missing}.json: the file is missing, and players would end before it. "
                + "Write it, or number the later ones anew.";

        robots = Robots(assets);
        foreach (var fault in numbers.AsParallel().AsOrdered().SelectMany(number =>
        {
            var file = $"levels/{number}.json";
            return FindFaults(assets, $"{number}", () => LevelReader.Read(file, assets.Read(file)));
        })) yield return fault;
    }

    /// <summary>The faults of one level, those in its texts too.</summary>
    /// <param name="name">What the command line calls it: its number, or its file.</param>
    public IReadOnlyList<string> FindAllFaults(AssetFiles assets, string name, Func<CandyLevelData> read) =>
        [.. FindFaults(assets, name, read), .. TextsCheck.FindFaults(assets, name, read)];

    private LevelProof Robots(AssetFiles assets) => new(ClipLibrary.Load(assets, Listener), Listener);

    private IReadOnlyList<string> FindFaults(AssetFiles assets, string name, Func<CandyLevelData> read)
    {
        CandyLevelData level;
        try
        {
            level = read();
        }
        catch (BrokenLevelException broken)
        {
            return broken.Message.Split('\n');
        }
        var file = int.TryParse(name, NumberStyles.None, CultureInfo.InvariantCulture, out var number) ? $"levels/{number}.json" : name;
        var faults = EditorTargetValidationService.ValidateTargets(level).Message.Split('\n', StringSplitOptions.RemoveEmptyEntries)
            .Select(missing => $"{file}: {missing} {(missing.StartsWith("Check area", StringComparison.Ordinal)
                ? "All areas have the size of the first." : "Put more on the board, or ask for less.")}").ToList();
        faults.AddRange(GoalCheck.FindFaults(level).Select(fault => $"{file}: {fault}"));
        if (DrySquares.Find(level) is [_, ..] dry)
            faults.Add(
                $"{file}: {string.Join(' ', dry)}: nothing ever falls in here. "
                + "Give it a portal, or a spawner below a hole, or change the outline.");
        faults.AddRange(Nooks.Find(level).Select(nook =>
            $"{file}: {nook}: what must leave at an exit can come to lie here. Write exitPoint, or change the outline."));
        var heard = said.Value = new();
        faults.AddRange((robots ?? Robots(assets)).Try(level).Select(found => $"{file}: {found.Text} {found.WayOut}".TrimEnd()));
        return [.. faults, .. heard.Distinct().Select(line => $"{file}: while it is played: {line}")];
    }
}
