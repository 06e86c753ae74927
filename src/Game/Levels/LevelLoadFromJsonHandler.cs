using System.Globalization;
using Dornapel.Game.Levels.Data;
using Dornapel.Platform.Logging;

namespace Dornapel.Game.Levels;

/// <summary>
/// Newer forms of levels, from the network. They are fetched ahead: a level that is not here yet is played as it came with the game.
/// </summary>
/// <param name="download">Gets the text of a level file by its path; null where nothing can be downloaded.</param>
public sealed class LevelLoadFromJsonHandler(Func<string, CancellationToken, Task<string>>? download, Log log)
{
    public const string Folder = "LevelData";

    private static readonly TimeSpan LongestWait = TimeSpan.FromSeconds(30);

    /// <summary>The panel of a level looks a few levels ahead.</summary>
    private const int MostHeld = 16;

    private const string LevelAssetPath = Folder + "/{0}/Level{1}.json";

    /// <summary>False: every level is played as it came with the game, and nothing is fetched.</summary>
    public bool useServerMove { get; init; } = true;

    private readonly OrderedDictionary<int, Task<string>> fetches = [];

    /// <summary>The downloaded form of a level. Null when it can't be played, or is not here: then a fetch begins.</summary>
    public CandyLevelData? GetLevel(int number)
    {
        if (TextOf(number) is { } text) return SetJsonData(number, text);
        FatchLevel(number);
        return null;
    }

    /// <summary>Begins to fetch a level, unless it is here or on its way.</summary>
    public void FatchLevel(int number)
    {
        if (download is null || !useServerMove || TextOf(number) is not null || fetches.ContainsKey(number)) return;
        if (fetches.Count >= MostHeld) fetches.RemoveAt(0);
        var path = string.Format(CultureInfo.InvariantCulture, LevelAssetPath, "A", number);
        log.Debug($"link: {path}");
        fetches[number] = Fetch(download, path);
    }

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

    // A fetch that brought nothing is forgotten.
    private string? TextOf(int number)
    {
        if (fetches.GetValueOrDefault(number) is not { IsCompleted: true } ended) return null;
        if (ended.IsCompletedSuccessfully && !string.IsNullOrWhiteSpace(ended.Result)) return ended.Result;
        fetches.Remove(number);
        return null;
    }

    private async Task<string> Fetch(Func<string, CancellationToken, Task<string>> get, string path)
    {
        using var patience = new CancellationTokenSource(LongestWait);
        try
        {
            return await get(path, patience.Token).ConfigureAwait(false);
        }
        catch (Exception error) when (error is HttpRequestException or OperationCanceledException or IOException)
        {
            log.Warn($"{path} could not be downloaded: {error.Message}");
            return "";
        }
    }
}
