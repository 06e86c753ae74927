using System.Globalization;
using Dornapel.Game.DevTools.Analysis;
using Dornapel.Game.DevTools.Robots;
using Dornapel.Game.Levels;
using Dornapel.Game.Levels.Data;
using Dornapel.Platform.Clips;
using Dornapel.Platform.Logging;
using Dornapel.Platform.Storage;

namespace Dornapel.Game.DevTools.Checks;

/// <summary>Every level can be read, gives what its goals ask for, and plays to its end.</summary>
public sealed class LevelFilesCheck : IAssetCheck
{
    public IEnumerable<string> FindFaults(AssetFiles assets)
    {
        var numbers = new SortedSet<int>();
        foreach (var file in assets.Find("levels", ".json"))
            if (int.TryParse(Path.GetFileNameWithoutExtension(file), NumberStyles.None, CultureInfo.InvariantCulture, out var number)) numbers.Add(number);
        foreach (var missing in Enumerable.Range(1, numbers.Max).Except(numbers))
            yield return $"levels/{missing}.json: the file is missing, and players would end before it. Write it, or number the later ones anew.";

        // What a play has to say by the way is a fault as well: a clip that it looked for, a block that had no room.
        var said = new List<string>();
        var log = new Log((_, line) => said.Add(line));
        var robot = new Match3LevelAnalysisManager(ClipLibrary.Load(assets, log), log);
        foreach (var number in numbers)
        {
            // Clips that can't be read are another check's business.
            said.Clear();
            foreach (var fault in FindFaults(assets, number, robot)) yield return fault;
            foreach (var line in said) yield return $"levels/{number}.json: while it is played: {line}";
        }
    }

    private static IReadOnlyList<string> FindFaults(AssetFiles assets, int number, Match3LevelAnalysisManager robot)
    {
        var file = $"levels/{number}.json";
        CandyLevelData level;
        try
        {
            level = LevelReader.Read(file, assets.Read(file));
        }
        catch (BrokenLevelException broken)
        {
            return broken.Message.Split('\n');
        }
        var faults = EditorTargetValidationService.ValidateTargets(level).Message.Split('\n', StringSplitOptions.RemoveEmptyEntries)
            .Select(missing => $"{file}: {missing} Put more on the board, or ask for less.").ToList();
        var play = robot.PlayOnce(new(level, number) { Agent = AIAgentKind.Professional }, seed: 1);
        if (play.Note is not null) faults.Add($"{file}: ./play simulate --levels {number} --runs 1 ends with: {play.Note}");
        return faults;
    }
}
