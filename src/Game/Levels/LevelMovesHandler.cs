using System.Text.Json;
using Dornapel.Platform.Logging;

namespace Dornapel.Game.Levels;

/// <summary>
/// Other numbers of moves for some levels, to tune them without touching their files: { "data": [{ "level": 12, "moves": 25 }] }.
/// </summary>
public sealed class LevelMovesHandler
{
    private readonly Dictionary<int, int> moves = [];

    /// <param name="json">Null: every level keeps its own moves. So it does when the text makes no sense.</param>
    public LevelMovesHandler(string? json, Log log)
    {
        if (string.IsNullOrWhiteSpace(json)) return;
        try
        {
            using var document = JsonDocument.Parse(json);
            moves = document.RootElement.GetProperty("data").EnumerateArray()
                .ToDictionary(entry => entry.GetProperty("level").GetInt32(), entry => entry.GetProperty("moves").GetInt32());
        }
        catch (Exception error) when (error is JsonException or KeyNotFoundException or InvalidOperationException or FormatException or ArgumentException)
        {
            log.Error($"The table of moves can't be read, every level keeps its own: {error.Message}");
        }
    }

    public int? GetLevelMoveData(int level) => moves.TryGetValue(level, out var count) && count > 0 ? count : null;
}
