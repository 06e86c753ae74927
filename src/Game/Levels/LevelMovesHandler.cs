using Dornapel.Game.Foundation;
using Dornapel.Game.Levels.Data;
using Dornapel.Platform.Logging;
using Dornapel.Platform.Storage;

namespace Dornapel.Game.Levels;

/// <summary>Changes the number of moves of some levels, so that they can be tuned without touching their files.</summary>
public sealed class LevelMovesHandler(Log log)
{
    /// <summary>If false, every level keeps its own number of moves.</summary>
    public bool useServerMove { get; init; } = true;

    public bool IsDataLoaded { get; private set; }

    private Dictionary<int, int> allLevelMoveDict = [];

    /// <summary>Applies the designers' table of moves to a level, for tools that run without a game.</summary>
    /// <param name="number">A level that is not in the table keeps its moves.</param>
    public static void Apply(AssetFiles assets, CandyLevelData level, int number, Log log)
    {
        var table = new LevelMovesHandler(log);
        table.ReadDataFromString(assets.ReadIfThere($"data/{LevelMoveData.File}"));
        level.totalMoves = table.GetLevelMoveData(number) ?? level.totalMoves;
    }

    /// <summary>Replaces the table. An empty or invalid text leaves the present one.</summary>
    public void ReadDataFromString(string? json, Action? done = null)
    {
        if (!useServerMove) log.Debug("LevelMovesHandler ReadDataFromString Turned off");
        else if (string.IsNullOrWhiteSpace(json)) log.Debug("LevelMovesHandler ReadDataFromString failed value is empty");
        else LoadDataFromStrig(json, done);
    }

    public int? GetLevelMoveData(int level) => allLevelMoveDict.TryGetValue(level, out var count) ? count : null;

    private void LoadDataFromStrig(string json, Action? done)
    {
        if (Figures.Parse<LevelMoveData>(json, out var faults) is not { } table)
        {
            log.Error($"The table of moves can't be used and changes nothing: {string.Join(' ', faults)}");
            return;
        }
        allLevelMoveDict = table.data.ToDictionary(entry => entry.level, entry => entry.moves);
        IsDataLoaded = true;
        log.Debug($"LevelMovesHandler read complete! Found {allLevelMoveDict.Count} data!");
        done?.Invoke();
    }
}
