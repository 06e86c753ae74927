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
        _ = index.GetLevelInfoCollection();
        if (faults.Count > 0) return [.. faults];

        var levels = TextsCheck.LevelFiles(assets)
            .Select(file => (Number: Path.GetFileNameWithoutExtension(file).ParseOrDefault(), PaysCoins: PaysCoins(file, assets)))
            .OrderBy(level => level.Number).ToLookup(level => level.PaysCoins, level => level.Number);
        var wrong = levels[false].Where(IsMarked).ToList();
        var missing = levels[true].Where(number => !IsMarked(number)).ToList();
        if (wrong.Count > 0)
            faults.Add($"{File}: these levels are marked as Bonus, but their goal isn't {Coins}: {string.Join(", ", wrong)}. "
                + "Correct their numbers.");
        if (missing.Count > 0)
            faults.Add($"{File}: these levels have the goal {Coins}, but aren't marked as Bonus: {string.Join(", ", missing)}. "
                + "Mark them.");
        return [.. faults];

        bool IsMarked(int number) => index.GetLevelDifficulty(number) == CandyLevelDifficulty.Bonus;
    }

    /// <summary>Whether coins are the only goal of a level. Null if the level can't be read.</summary>
    private static bool? PaysCoins(string file, AssetFiles assets)
    {
        var text = assets.Read(file);
        // Reading all levels would take long.
        if (!text.Contains($"{Coins}")) return false;
        return TextsCheck.ReadOrNull(() => LevelReader.Read(file, text))?.targetItems.TrueForAll(goal => goal.type == Coins);
    }
}
