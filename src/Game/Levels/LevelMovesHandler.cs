using System.Text.Json;
using Dornapel.Platform.Logging;

namespace Dornapel.Game.Levels;

/// <summary>
/// Other numbers of moves for some levels, to tune them without touching their files: { "data": [{ "level": 12, "moves": 25 }] }.
/// </summary>
public sealed class LevelMovesHandler(Log log)
{
    /// <summary>False: every level keeps its own moves.</summary>
    public bool useServerMove { get; init; } = true;

    public bool IsDataLoaded { get; private set; }

    private Dictionary<int, int> moves = [];

    /// <summary>Takes another table. An empty text, or one that makes no sense, leaves the present one.</summary>
    public void ReadDataFromString(string? json, Action? done = null)
    {
        if (!useServerMove) log.Debug("LevelMovesHandler ReadDataFromString Turned off");
        if (!useServerMove || string.IsNullOrWhiteSpace(json)) return;
        try
        {
            using var document = JsonDocument.Parse(json);
            moves = document.RootElement.GetProperty("data").EnumerateArray()
                .ToDictionary(entry => entry.GetProperty("level").GetInt32(), entry => entry.GetProperty("moves").GetInt32());
        }
        catch (Exception error) when (error is JsonException or KeyNotFoundException or InvalidOperationException or FormatException or ArgumentException)
        {
            log.Error($"The table of moves can't be read and changes nothing: {error.Message}");
            return;
        }
        IsDataLoaded = true;
        log.Debug($"LevelMovesHandler read complete! Found {moves.Count} data!");
        done?.Invoke();
    }

    public int? GetLevelMoveData(int level) => moves.TryGetValue(level, out var count) && count > 0 ? count : null;
}
