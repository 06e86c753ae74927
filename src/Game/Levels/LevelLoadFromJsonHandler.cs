using Dornapel.Game.Levels.Data;
using Dornapel.Platform.Logging;

namespace Dornapel.Game.Levels;

/// <summary>
/// Newer forms of levels, from the network. They are fetched ahead: a level that is not here yet is played as it came with the game.
/// </summary>
/// <param name="download">Gets the text of a level file by its path; null where nothing can be downloaded.</param>
public sealed class LevelLoadFromJsonHandler(Func<string, CancellationToken, Task<string>>? download, Log log)
{
    private static readonly TimeSpan LongestWait = TimeSpan.FromSeconds(30);

    private (int Level, Task<string> Text)? fetch;

    /// <summary>The downloaded form of a level; null, and a fetch begins, when it is not here or can't be played.</summary>
    public CandyLevelData? GetLevel(int number)
    {
        if (fetch is not { } held || held.Level != number)
        {
            FatchLevel(number);
            return null;
        }
        if (!held.Text.IsCompletedSuccessfully || string.IsNullOrWhiteSpace(held.Text.Result)) return null;
        try
        {
            return LevelReader.Read($"the downloaded level {number}", held.Text.Result);
        }
        catch (BrokenLevelException broken)
        {
            log.Error(broken.Message);
            return null;
        }
    }

    /// <summary>Begins to fetch a level, unless it is here or another is on its way.</summary>
    public void FatchLevel(int number)
    {
        if (download is null || fetch is { Text.IsCompleted: false } || (fetch is { Text.IsCompletedSuccessfully: true } held && held.Level == number)) return;
        fetch = (number, Fetch(download, $"LevelData/A/Level{number}.json"));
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
