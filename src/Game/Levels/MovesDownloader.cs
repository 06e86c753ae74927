using System.Text.Json;
using System.Text.Json.Serialization;
using System.Text.RegularExpressions;
using Dornapel.Game.Foundation;
using Dornapel.Platform.Logging;
using Dornapel.Platform.Storage;
using Dornapel.Platform.Time;

namespace Dornapel.Game.Levels;

/// <summary>
/// Downloads new numbers of moves for some levels: [{ "LevelNo": 12, "Moves": 25 }]. The last valid list is stored for use offline.
/// </summary>
public sealed partial class MovesDownloader(Preferences store, InternetConnection connection, Mailbox mailbox, Log log)
{
    public const string ServerUrl = "A/Moves.json";

    private const string Key = "MovesDataKey";

    private static readonly JsonSerializerOptions Form = new() { NumberHandling = JsonNumberHandling.AllowReadingFromString };

    /// <summary>The function that returns the text of a file by its path. Null if there is nowhere to download from.</summary>
    public Func<string, Task<string>>? Download { get; set; }

    public bool IsDataParsed { get; private set; }

    public bool IsDownloading { get; private set; }

    private readonly Dictionary<int, int> allLevelMoveDict = [];

    public int? GetLevelMoveData(int level) => allLevelMoveDict.TryGetValue(level, out var count) && count > 0 ? count : null;

    /// <summary>Downloads the list, unless it is here or on its way.</summary>
    public void LoadData()
    {
        if (IsDataParsed || IsDownloading) return;
        if (connection.IsInternetOff) Parse(GetJson());
        else if (Download is { } download)
        {
            IsDownloading = true;
            mailbox.When(Fetch(download), answer =>
            {
                IsDownloading = false;
                // An empty answer means that the list was withdrawn.
                if (answer is { IsCompletedSuccessfully: true, Result: "" }) DeleteJson();
                Parse(answer.IsCompletedSuccessfully ? answer.Result : GetJson());
            });
        }
    }

    /// <summary>The stored list of an earlier download.</summary>
    public string? GetJson() => store.Get(Key);

    public void SaveJson(string json) => store.Set(Key, json);

    public void DeleteJson() => store.Delete(Key);

    // Async, so that a download that throws at once becomes a failed task like any other.
    private static async Task<string> Fetch(Func<string, Task<string>> download) => await download(ServerUrl).ConfigureAwait(false);

    private void Parse(string? text)
    {
        if (string.IsNullOrEmpty(text)) return;
        if (Read(text, out var fault) is not { } list)
        {
            DeleteJson();
            log.Error($"The downloaded list of moves can't be read: {fault}");
            return;
        }
        foreach (var entry in list) allLevelMoveDict[entry.LevelNo] = entry.Moves;
        SaveJson(text);
        IsDataParsed = true;
    }

    /// <summary>Returns null, and the reason, if the text is not a valid list.</summary>
    public static IReadOnlyList<MovesInJsonRoot>? Read(string text, out string fault)
    {
        fault = "";
        try
        {
            // The list may arrive escaped, and indented with tabs.
            var json = Regex.Unescape(text).Replace("\t", "");
            return JsonSerializer.Deserialize<List<MovesInJsonRoot>>(json, Form) ?? [];
        }
        catch (Exception error) when (error is JsonException or ArgumentException)
        {
            fault = error.Message;
            return null;
        }
    }

    public readonly record struct MovesInJsonRoot(int LevelNo, int Moves);
}
