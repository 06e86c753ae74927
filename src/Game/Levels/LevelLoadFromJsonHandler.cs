using System.Globalization;
using Dornapel.Game.Levels.Data;
using Dornapel.Platform.Logging;

namespace Dornapel.Game.Levels;

/// <summary>
/// Downloads newer versions of levels ahead of time. Until a download has arrived, the level is played as it came with the game.
/// </summary>
/// <param name="download">Returns the text of a level file by its path. Null if there is nowhere to download from.</param>
public sealed class LevelLoadFromJsonHandler(Func<string, CancellationToken, Task<string>>? download, Log log)
{
    public const string Folder = "LevelData";

    private static readonly TimeSpan Timeout = TimeSpan.FromSeconds(30);

    /// <summary>Enough for the player's level and the next few, which are read to announce new items.</summary>
    private const int MaxHeldLevels = 16;

    /// <summary>The path of a level's file. {0} is always the letter A, and {1} is the level's number.</summary>
    private const string LevelAssetPath = Folder + "/{0}/Level{1}.json";

    /// <summary>If false, every level is played as it came with the game, and nothing is downloaded.</summary>
    public bool useServerMove { get; init; } = true;

    private readonly OrderedDictionary<int, Task<string>> fetches = [];

    /// <summary>
    /// The downloaded version of a level, or null if it is broken. If it isn't here yet, returns null and starts the download.
    /// </summary>
    public CandyLevelData? GetLevel(int number)
    {
        if (TextOf(number) is { } text) return SetJsonData(number, text);
        FatchLevel(number);
        return null;
    }

    /// <summary>Starts to download a level, unless it is here or on its way.</summary>
    public void FatchLevel(int number)
    {
        if (download is null || !useServerMove || TextOf(number) is not null || fetches.ContainsKey(number)) return;
        if (fetches.Count >= MaxHeldLevels) fetches.RemoveAt(0);
        var path = string.Format(CultureInfo.InvariantCulture, LevelAssetPath, "A", number);
        log.Debug($"link: {path}");
        fetches[number] = Fetch(download, path);
    }

    /// <summary>Reads a downloaded level. A broken one gives null, and is downloaded again at the next request.</summary>
    private CandyLevelData? SetJsonData(int number, string text)
    {
        try
        {
            return LevelReader.Read($"the downloaded level {number}", text);
        }
        catch (BrokenLevelException broken)
        {
            log.Error($"LevelLoadFromJsonHandler SetJsonData in  level : {number} Error: {broken.Message}");
            fetches.Remove(number);
            return null;
        }
    }

    // Returns a downloaded text, or null. A failed download is forgotten, so that it is tried again.
    private string? TextOf(int number)
    {
        var fetch = fetches.GetValueOrDefault(number);
        if (fetch is null || !fetch.IsCompleted) return null;
        if (fetch.IsCompletedSuccessfully && !string.IsNullOrWhiteSpace(fetch.Result)) return fetch.Result;
        fetches.Remove(number);
        return null;
    }

    private async Task<string> Fetch(Func<string, CancellationToken, Task<string>> get, string path)
    {
        using var timeout = new CancellationTokenSource(Timeout);
        try
        {
            return await get(path, timeout.Token).ConfigureAwait(false);
        }
        catch (Exception error) when (error is HttpRequestException or OperationCanceledException or IOException)
        {
            log.Warn($"{path} could not be downloaded: {error.Message}");
            return "";
        }
    }
}
