using Dornapel.Game.Foundation;
using Dornapel.Game.RemoteAssets;
using Dornapel.Platform.Logging;
using Dornapel.Platform.Storage;

namespace Dornapel.Game.Home;

/// <summary>
/// Loads the first rooms of the baker and of the dog from the game, and the later ones from downloaded packs. It never downloads.
/// </summary>
public sealed class AssetBundleAssetLoader(IAssetLoader resourceLoader, MyAssetBundleManager packs, GameConfigManager settings, Log log)
    : IAssetLoader
{
    private readonly Dictionary<CharType, int> maxAreaCounts = [];

    public static IReadOnlyList<string> FaultsOf(AreaId area, AssetFiles folder) =>
        AreaContent.Read(area, folder, out var faults) is null ? faults : [];

    public int GetMaxAreaCount(CharType mode) => maxAreaCounts.GetValueOrDefault(mode, resourceLoader.GetMaxAreaCount(mode));

    /// <summary>Replaces the published number of rooms for this run.</summary>
    public void SetMaxAreaCount(CharType mode, int count) => maxAreaCounts[mode] = Math.Max(1, count);

    /// <summary>Whether the room comes with the game. The first one always does, so that the home is never empty.</summary>
    public bool IsInLocal(AreaId area)
    {
        var key = area.Mode == CharType.Pet ? "petLocalAreaCount" : "characterLocalAreaCount";
        return area.Number <= Math.Max(1, settings.GetIntConfiguration(key, int.MaxValue));
    }

    public bool CanLoadAsset(AreaId area) => IsInLocal(area) ? resourceLoader.CanLoadAsset(area) : packs.IsLocallyCached(area.Folder);

    /// <summary>Whether the room exists and comes as a pack, and this pack is missing or outdated.</summary>
    public bool CanDownload(AreaId area) =>
        area.Number <= GetMaxAreaCount(area.Mode) && !IsInLocal(area) && (!CanLoadAsset(area) || packs.IsOutdated(area.Folder));

    public bool IsAreaUpdateAvalible(AreaId area) => !IsInLocal(area) && packs.Updates.IsAreaUpdateAvalible(area.Folder);

    public void LoadAssetAsync(AreaId area, Action<AssetFiles?> then)
    {
        if (IsInLocal(area))
        {
            resourceLoader.LoadAssetAsync(area, then);
            return;
        }
        // A pack that was damaged on the disk is removed, so that it can be downloaded again.
        if (packs.GetAssetBundleFromCache(area.Folder) is { } folder && FaultsOf(area, folder).Count > 0)
            packs.RemoveVersionCached(area.Folder);
        if (!packs.IsLocallyCached(area.Folder)) log.Warn($"Area {area.Number} of type {area.Mode} is not locally cached");
        then(packs.GetAssetBundleFromCache(area.Folder));
    }
}
