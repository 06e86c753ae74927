using Dornapel.Game.Foundation;
using Dornapel.Game.Levels;
using Dornapel.Platform.Storage;

namespace Dornapel.Game.DevTools.Checks;

/// <summary>Checks the files that a server sends to games: switches, numbers of moves, and levels. Games ignore a broken file.</summary>
public static class ServedFiles
{
    /// <param name="files">The server's folder <c>files</c>.</param>
    public static IEnumerable<string> FindFaults(AssetFiles files, AssetFiles assets)
    {
        foreach (var fault in FiguresCheck.FindSettingFaults(files, RemoteConfiguration.File, SettingRow.OfRemoteConfiguration))
            yield return fault;
        if (files.ReadIfThere(MovesDownloader.ServerUrl) is { } moves && MovesDownloader.Read(moves, out var wrong) is null)
            yield return $"{MovesDownloader.ServerUrl}: {wrong}";
        if (!Directory.Exists(files.PathOf(LevelLoadFromJsonHandler.Folder))) yield break;
        var check = new LevelFilesCheck();
        foreach (var file in files.Find(LevelLoadFromJsonHandler.Folder, ".json"))
        {
            var number = Path.GetFileNameWithoutExtension(file).Replace("Level", "").ParseOrDefault();
            foreach (var fault in check.FindAllFaults(assets, new(file, files.Read(file), number))) yield return fault;
        }
    }
}
