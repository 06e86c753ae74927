using Dornapel.Game.Levels;
using Dornapel.Game.Levels.Data;
using Dornapel.Platform.Logging;
using Dornapel.Platform.Storage;

namespace Dornapel.Game.DevTools.Checks;

/// <summary>Checks the index of levels, which says how hard each level is meant to be.</summary>
public sealed class LevelIndexCheck : IAssetCheck
{
    private const string File = $"levels/{LoadLevelFromScriptable.LevelInfoFileName}";

    public IEnumerable<Fault> FindFaults(AssetFiles assets)
    {
        if (assets.ReadIfThere(File) is not { } text) return [];
        var names = new LevelNames(text, typeof(CandyLevelsAllInfo));
        var faults = names.UnknownKinds.Concat(names.UnknownFields).Select(fault => $"{File}: {fault}").ToList();
        // An unknown kind also keeps the index from being read. It is already reported, so the log stays silent.
        var log = names.UnknownKinds.Count > 0 ? Log.Silent : new Log((_, line) => faults.Add(line));
        _ = new LoadLevelFromScriptable(_ => text, log).GetLevelInfoCollection();
        return [.. faults];
    }
}
