using Dornapel.Game.Foundation;
using Dornapel.Game.PlayerData;
using Dornapel.Platform.Storage;

namespace Dornapel.Game.RemoteAssets;

/// <summary>
/// The packs on this device. Each version is unpacked into a folder of its own, and isn't used before the stored list names it. So an
/// interrupted download never damages the previous version.
/// </summary>
public sealed class MyAssetBundleManager
{
    public const string CharacterInfo = "characterinfo";

    public const string FolderName = "packs";

    public AreaUpdateManager Updates { get; }

    /// <summary>The numbers of the rooms whose pack was removed and not downloaded again.</summary>
    public IReadOnlyList<int> UpdatedArea => Figures.FromJson<int[]>(game.SPrefs.GetString(DBKeys.UpdatedAreaDataKey), out _) ?? [];

    private readonly GameRoot game;
    private readonly AssetFiles cache;

    public MyAssetBundleManager(GameRoot game, string folder)
    {
        this.game = game;
        cache = new(folder);
        Updates = new(game);
        try
        {
            // Old folders are deleted only at the start, because a room on the screen still reads its pictures after an update.
            foreach (var old in Directory.Exists(folder) ? Directory.GetDirectories(folder) : [])
            {
                var isHeld = Updates.Held.MyAreaVersionInfo.Any(pack => pack.Folder() == Path.GetFileName(old));
                if (!isHeld) Directory.Delete(old, recursive: true);
            }
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            game.Log.Warn($"Old packs can't be deleted: {e.Message}");
        }
    }

    /// <summary>The folder of a pack, or null if the pack isn't on this device. Never downloads anything.</summary>
    public AssetFiles? GetAssetBundleFromCache(string name)
    {
        if (Updates.Held.GetAreaVersionInfo(name) is not { } pack) return null;
        var path = cache.PathOf(pack.Folder());
        return Directory.Exists(path) ? new(path) : null;
    }

    public bool IsLocallyCached(string name) => GetAssetBundleFromCache(name) is not null;

    /// <summary>Whether the pack is on this device, but another version is published.</summary>
    public bool IsOutdated(string name) =>
        Updates.AreaGameVersion.GetAreaVersionInfo(name) is not null && Updates.IsAreaUpdateAvalible(name) && IsLocallyCached(name);

    public void RemoveVersionCached(string name)
    {
        Updates.Forget(name);
        SaveUpdatedArea(UpdatedArea.Union([AreaUpdateInfo.NumberOf(name)]));
    }

    public void DeleteUpdateAreadata() => game.SPrefs.DeleteKey(DBKeys.UpdatedAreaDataKey);

    public void ClearAssetBundles()
    {
        foreach (var pack in Updates.Held.MyAreaVersionInfo) Updates.Forget(pack.Name);
        Updates.SaveCurrentVersionStatusToPlayerPref();
        DeleteUpdateAreadata();
        game.Log.Info("CacheCleared");
    }

    /// <summary>Downloads the published version of a pack, unless it is already here. Only one download may run at a time.</summary>
    /// <param name="faults">Returns what is wrong with the unpacked folder. Called on another thread.</param>
    /// <param name="progress">Called with the progress, from 0 to 1.</param>
    public void GetAssetBundle(string name, Func<AssetFiles, IEnumerable<string>> faults, Action<float> progress, Action<ResultData> then)
    {
        if (IsLocallyCached(name) && !IsOutdated(name))
        {
            then(ResultData.Success);
            return;
        }
        if (Updates.AreaGameVersion.GetAreaVersionInfo(name) is not { } pack)
        {
            Fail(ResultData.NotPublished, "It is not in the list.");
            return;
        }
        Updates.Fetch(name, pack.Size, count => progress((float)count / pack.Size), answer =>
        {
            if (answer.Bytes is { } bytes) game.Clocks.Mailbox.When(Task.Run(() => Unpack(bytes, pack, faults)), EndUnpacking);
            else Fail(answer.IsRefused ? ResultData.NotPublished : ResultData.Failed, answer.Fault);
        });

        void EndUnpacking(Task unpacking)
        {
            if (unpacking.Exception?.InnerException is { } fault)
            {
                Fail(fault is IOException or UnauthorizedAccessException ? ResultData.NotWritten : ResultData.Damaged, fault.Message);
                return;
            }
            AreaDownloaded(pack);
            then(ResultData.Success);
        }

        void Fail(ResultData result, string reason)
        {
            game.Log.Warn($"The pack {name} is not taken: {reason}");
            then(result);
        }
    }

    private void Unpack(byte[] bytes, AreaUpdateInfo pack, Func<AssetFiles, IEnumerable<string>> faults)
    {
        var path = cache.PathOf(pack.Folder());
        if (Directory.Exists(path)) Directory.Delete(path, recursive: true);
        try
        {
            PackFile.Unpack(bytes, pack, new(path));
            if (faults(new(path)).FirstOrDefault() is { } fault) throw new InvalidDataException(fault);
        }
        catch when (Directory.Exists(path))
        {
            Directory.Delete(path, recursive: true);
            throw;
        }
    }

    private void AreaDownloaded(AreaUpdateInfo pack)
    {
        var newDownload = !IsLocallyCached(pack.Name);
        game.Log.Info($"Area Updated :  {pack.Name} , version {pack.VersionInfo}");
        Updates.UpdateAreaVersionLocal(pack);
        SaveUpdatedArea(newDownload ? UpdatedArea.Except([AreaUpdateInfo.NumberOf(pack.Name)]) : UpdatedArea);
    }

    /// <summary>Stores two lists in one write: the packs on this device, and the rooms whose pack was removed.</summary>
    private void SaveUpdatedArea(IEnumerable<int> updatedArea) => game.SPrefs.InOneWrite(() =>
    {
        Updates.SaveCurrentVersionStatusToPlayerPref();
        game.SPrefs.SetString(DBKeys.UpdatedAreaDataKey, $"[{string.Join(',', updatedArea)}]");
    });
}
