using Dornapel.Game.Foundation;
using Dornapel.Game.PlayerData;
using Dornapel.Platform.Storage;

namespace Dornapel.Game.RemoteAssets;

/// <summary>
/// The packs on this machine. Each version is unpacked into a folder of its own, and counts only from the moment at which the list
/// of held packs names it: whatever stops a download, the version before it stays whole.
/// </summary>
public sealed class MyAssetBundleManager
{
    public const string CharacterInfo = "characterinfo";

    public const string FolderName = "packs";

    public AreaUpdateManager Updates { get; }

    /// <summary>The numbers of the rooms whose pack was thrown away and has not been fetched again.</summary>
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
            // Only now: a room that is on the screen reads its pictures from its folder even after it has been replaced.
            foreach (var old in Directory.Exists(folder) ? Directory.GetDirectories(folder) : [])
                if (Updates.Held.MyAreaVersionInfo.All(pack => pack.Folder() != Path.GetFileName(old))) Directory.Delete(old, true);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            game.Log.Warn($"The folder of packs can't be kept in order: {e.Message}");
        }
    }

    /// <summary>Null for a pack that is not here. It never downloads.</summary>
    public AssetFiles? GetAssetBundleFromCache(string name) =>
        Updates.Held.GetAreaVersionInfo(name) is { } pack && cache.PathOf(pack.Folder()) is var path && Directory.Exists(path)
            ? new(path) : null;

    public bool IsLocallyCached(string name) => GetAssetBundleFromCache(name) is not null;

    /// <summary>It is here, and another version is published.</summary>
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

    /// <summary>Makes the published version of a pack the one that is held. One download at a time.</summary>
    /// <param name="faults">What is wrong with the unpacked folder. Asked on another thread.</param>
    /// <param name="progress">From 0 to 1.</param>
    public void GetAssetBundle(string name, Func<AssetFiles, IEnumerable<string>> faults, Action<float> progress, Action<ResultData> then)
    {
        if (IsLocallyCached(name) && !IsOutdated(name)) then(ResultData.Success);
        else if (Updates.AreaGameVersion.GetAreaVersionInfo(name) is not { } pack) Fail(ResultData.NotPublished, "It is not in the list.");
        else Updates.Fetch(name, pack.Size, count => progress((float)count / pack.Size), answer =>
        {
            if (answer.Bytes is not { } bytes) Fail(ResultData.Failed, answer.Fault);
            else game.Clocks.Mailbox.When(Task.Run(() => Unpack(bytes, pack, faults)), done =>
            {
                if (done.Exception?.InnerException is { } fault)
                    Fail(fault is IOException or UnauthorizedAccessException ? ResultData.NotWritten : ResultData.Damaged, fault.Message);
                else
                {
                    AreaDownloaded(pack);
                    then(ResultData.Success);
                }
            });
        });

        void Fail(ResultData result, string why)
        {
            game.Log.Warn($"The pack {name} is not taken: {why}");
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

    private void SaveUpdatedArea(IEnumerable<int> updatedArea) => game.SPrefs.InOneWrite(() =>
    {
        Updates.SaveCurrentVersionStatusToPlayerPref();
        game.SPrefs.SetString(DBKeys.UpdatedAreaDataKey, $"[{string.Join(',', updatedArea)}]");
    });
}
