using System.Text;
using Dornapel.Game.PlayerData;
using Dornapel.Platform.Outside;
using Dornapel.Platform.Storage;

namespace Dornapel.Game.RemoteAssets;

/// <summary>Knows which packs are published, where to download them, and which versions are on this device.</summary>
public sealed partial class AreaUpdateManager(GameRoot game)
{
    private const long MaxListSize = 1 << 20;

    /// <summary>The published packs. Empty until the list is downloaded.</summary>
    public AreaCurrentGameVersion AreaGameVersion { get; private set; } = new([]);

    /// <summary>The packs on this device.</summary>
    public AreaCurrentGameVersion Held { get; private set; } = AreaVersionData.Read(game.SPrefs.GetString(DBKeys.currentAreaVersion));

    public bool IsSetUp => BundlePath is not null || GetDownloadString(name: "") is not null;

    /// <summary>The folder beside the save where testers can put packs, to try them without a server.</summary>
    private AssetFiles? BundlePath =>
        game.Options is { IsTester: true, Data: { } data }
            && game.GameConfigManager.GetBoolConfiguration("IsLoadAssetBundleFromFile", false)
            ? new(data.PathOf("AllAssetBundles")) : null;

    private double Timeout => game.GameConfigManager.GetFloatConfiguration("PackPatience", 20);

    /// <summary>At the first start, adds the packs that come with the game.</summary>
    public void FillData(IEnumerable<string> builtIn)
    {
        if (game.SPrefs.HasKey(DBKeys.currentAreaVersion)) return;
        foreach (var name in builtIn) UpdateAreaVersionLocal(AreaUpdateInfo.BuiltIn(name));
        SaveCurrentVersionStatusToPlayerPref();
    }

    /// <summary>Whether the pack is missing on this device, or may differ from the published one.</summary>
    public bool IsAreaUpdateAvalible(string name) =>
        Held.GetAreaVersionInfo(name) is not { } held || AreaGameVersion.GetAreaVersionInfo(name)?.Sha256 != held.Sha256;

    public void UpdateAreaVersionLocal(AreaUpdateInfo pack) => Held = Held.With(pack);

    public void Forget(string name) => Held = Held.Without(name);

    public void SaveCurrentVersionStatusToPlayerPref() => game.SPrefs.SetString(DBKeys.currentAreaVersion, AreaVersionData.Write(Held));

    /// <summary>Gets the size of a file from the server, without downloading it.</summary>
    /// <param name="then">Called with the size in bytes, or -1 after an error.</param>
    public void GetFileSize(string name, Action<long> then)
    {
        var asking = GetDownloadString(name) is { } address
            ? game.Options.Outside.Downloads.GetSize(address, Timeout)
            : Task.FromResult(-1L);
        game.Clocks.Mailbox.When(asking, done =>
        {
            if (done.Result < 0) game.Log.Warn($"Error While Getting Length[{name}]");
            then(done.Result);
        });
    }

    /// <summary>Downloads the list of packs. If that fails, the previous list stays in use.</summary>
    public void LoadFromServer(Action<ResultData> then) => Fetch(AreaCurrentGameVersion.FileName, MaxListSize, received: null, answer =>
    {
        var list = answer.Bytes is null ? null : AreaCurrentGameVersion.Parse(answer.Bytes.ToText());
        if (list is null)
        {
            var reason = answer.Bytes is null ? answer.Fault : "It can't be read.";
            game.Log.Warn($"Error Downloading Asset version file, Error : {reason}");
        }
        else
        {
            AreaGameVersion = list;
            game.Log.Debug("Area update server data loaded");
        }

        then(list is not null ? ResultData.Success
            : answer.IsRefused || answer.Bytes is not null ? ResultData.NotPublished
            : ResultData.Failed);
    });

    /// <summary>Downloads a file. Both callbacks run on the game's thread.</summary>
    /// <param name="received">Called with the number of bytes that have arrived so far.</param>
    public void Fetch(string name, long maxBytes, Action<long>? received, Action<Download> then)
    {
        var mailbox = game.Clocks.Mailbox;
        mailbox.When(Start(), done =>
        {
            // Only reading a tester's own folder throws.
            var fault = new Download(null, $"{done.Exception?.InnerException?.Message}") { IsRefused = true };
            then(done.IsCompletedSuccessfully ? done.Result : fault);
        });

        Task<Download> Start()
        {
            if (BundlePath is { } folder) return Task.Run(() => new Download(File.ReadAllBytes(folder.PathOf(name))));
            if (GetDownloadString(name) is not { } address) return Task.FromResult(new Download(null, "The settings name no PackAddress."));
            return game.Options.Outside.Downloads.Get(address, Timeout, maxBytes, count => mailbox.Post(() => received?.Invoke(count)));
        }
    }

    private Uri? GetDownloadString(string name) =>
        GetPlatformFolderPath() is { } folder ? WebAddress.Parse($"{folder.TrimEnd('/')}/{name}") : null;

    private string? GetPlatformFolderPath() =>
        (game.Options.IsTester ? game.GameConfigManager.GetConfiguration("PackTestAddress") : null)
        ?? game.GameConfigManager.GetConfiguration("PackAddress");
}
