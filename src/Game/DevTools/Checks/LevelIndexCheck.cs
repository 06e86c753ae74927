/*
 * Compares the level index with the level files in two stages. The first looks for unknown kinds
 * and fields in the index and lets the game's own loader read it, and the check ends there if that
 * gives any fault. The second sets the Bonus mark of a level against its goals, and collects
 * mismatches in both directions, so that each direction gives one fault with sorted level numbers.
 */
using Dornapel.Game.Board;
using Dornapel.Game.Foundation;
using Dornapel.Game.Levels;
using Dornapel.Game.Levels.Data;
using Dornapel.Platform.Logging;
using Dornapel.Platform.Storage;

namespace Dornapel.Game.DevTools.Checks;

/// <summary>Checks the index of levels, which says how hard each level is meant to be, and which are bonus levels.</summary>
public sealed class LevelIndexCheck : IAssetCheck
{
    private const string File = $"levels/{LoadLevelFromScriptable.LevelInfoFileName}";
    private const Match3TargetItemEnum Coins = Match3TargetItemEnum.CoinObstacle;

    public IEnumerable<Fault> FindFaults(AssetFiles assets)
    {
        if (assets.ReadIfThere(File) is not { } text) return [];
        var names = new LevelNames(text, typeof(CandyLevelsAllInfo));
        var faults = names.UnknownKinds.Concat(names.UnknownFields).Select(fault => $"{File}: {fault}").ToList();
        // An unknown kind also keeps the index from being read. It is already reported, so the log stays silent.
        var log = names.UnknownKinds.Count > 0 ? Log.Silent : new Log((_, line) => faults.Add(line));
        var index = new LoadLevelFromScriptable(_ => text, log);
        // The result isn't needed. The call makes the loader read the index, so that its log lines
        // are in the faults before they are counted.
        _ = index.GetLevelInfoCollection();
        if (faults.Count > 0) return [.. faults];

        var wrong = new List<int>();
        var missing = new List<int>();
        foreach (var file in TextsCheck.LevelFiles(assets))
        {
            var number = Path.GetFileNameWithoutExtension(file).ParseOrDefault();
            var isMarked = index.GetLevelDifficulty(number) == CandyLevelDifficulty.Bonus;
            // Marked levels are always read. An unmarked one is read only if its text has the word
            // CoinObstacle, which may also stand outside the goals, so the goals decide below.
            var level = assets.Read(file);
            // Reading all levels would take long.
            if (!isMarked && !level.Contains($"{Coins}")) continue;
            // A level without goals must be left out here, because TrueForAll is true for an empty
            // list and would take it for one that pays coins.
            if (TextsCheck.ReadOrNull(() => LevelReader.Read(file, level))?.targetItems is not { Count: > 0 } goals) continue;
            var paysCoins = goals.TrueForAll(goal => goal.type == Coins);
            if (isMarked && !paysCoins) wrong.Add(number);
            if (paysCoins && !isMarked) missing.Add(number);
        }
        if (wrong.Count > 0)
            faults.Add($"{File}: these levels are marked as Bonus, but their goal isn't {Coins}: {string.Join(", ", wrong.Order())}. "
                + "Correct their numbers.");
        if (missing.Count > 0)
            faults.Add($"{File}: these levels have the goal {Coins}, but aren't marked as Bonus: {string.Join(", ", missing.Order())}. "
                + "Mark them.");
        return [.. faults];
    }
}
