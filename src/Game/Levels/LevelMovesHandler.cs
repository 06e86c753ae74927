using System.Text.Json;
using System.Text.Json.Serialization;
using Dornapel.Platform.Logging;

namespace Dornapel.Game.Levels;

/// <summary>
/// Other numbers of moves for some levels, to tune them without touching their files: { "data": [{ "level": 12, "moves": 25 }] }.
/// </summary>
public sealed class LevelMovesHandler(Log log)
{
    private static readonly JsonSerializerOptions Form =
        new() { RespectNullableAnnotations = true, RespectRequiredConstructorParameters = true };

    /// <summary>False: every level keeps its own moves.</summary>
    public bool useServerMove { get; init; } = true;

    public bool IsDataLoaded { get; private set; }

    private Dictionary<int, int> allLevelMoveDict = [];

    /// <summary>Takes another table. An empty text, or one that makes no sense, leaves the present one.</summary>
    public void ReadDataFromString(string? json, Action? done = null)
    {
        if (!useServerMove) log.Debug("LevelMovesHandler ReadDataFromString Turned off");
        else if (string.IsNullOrWhiteSpace(json)) log.Debug("LevelMovesHandler ReadDataFromString failed value is empty");
        else LoadDataFromStrig(json, done);
    }

    public int? GetLevelMoveData(int level) => allLevelMoveDict.TryGetValue(level, out var count) && count > 0 ? count : null;

    private void LoadDataFromStrig(string json, Action? done)
    {
        try
        {
            var table = JsonSerializer.Deserialize<LevelMoveData>(json, Form) ?? throw new JsonException("It holds no table.");
            allLevelMoveDict = table.data.ToDictionary(entry => entry.level, entry => entry.moves);
        }
        catch (Exception error) when (error is JsonException or ArgumentException)
        {
            log.Error($"The table of moves can't be read and changes nothing: {error.Message}");
            return;
        }
        IsDataLoaded = true;
        log.Debug($"LevelMovesHandler read complete! Found {allLevelMoveDict.Count} data!");
        done?.Invoke();
    }

    private sealed record LevelMoveData(List<MoveData> data);

    private readonly record struct MoveData([property: JsonRequired] int level, [property: JsonRequired] int moves);
}
