using System.Text.Json;
using Dornapel.Game.Levels.Data;
using Dornapel.Platform.Logging;

namespace Dornapel.Game.Levels;

/// <summary>The levels that come with the game, and what is known of each before it is read.</summary>
/// <param name="readFile">The text of a file among the levels, by its name; null when there is none.</param>
public sealed class LoadLevelFromScriptable(Func<string, string?> readFile, Log log)
{
    private const string LevelInfoFileName = "LevelInfoCollection.json";

    private readonly Lazy<CandyLevelsAllInfo> index = new(() => ReadIndex(readFile(LevelInfoFileName), log));

    /// <summary>A fresh record of a level; null when there is no level of that number.</summary>
    /// <exception cref="BrokenLevelException">The file can't be played.</exception>
    public CandyLevelData? GetLevel(int number) => readFile($"{number}.json") is { } text ? LevelReader.Read($"levels/{number}.json", text) : null;

    /// <summary>Levels that the index does not name are easy.</summary>
    public CandyLevelDifficulty GetLevelDifficulty(int number, CandyLevelTypeEnum type = CandyLevelTypeEnum.MainUser) =>
        index.Value.candyLevelInfos.Find(info => info.levelNo == number && info.canyLeveltype == type)?.candyLevelDifficultyType
            ?? CandyLevelDifficulty.EasyLevel;

    /// <summary>How many levels the index names for somebody.</summary>
    public int GetDebugLevelCount(CandyLevelTypeEnum type) => index.Value.candyLevelInfos.Count(info => info.canyLeveltype == type);

    private static CandyLevelsAllInfo ReadIndex(string? text, Log log)
    {
        try
        {
            if (text is not null) return JsonSerializer.Deserialize(text, LevelJson.Default.CandyLevelsAllInfo) ?? new();
        }
        catch (JsonException error)
        {
            log.Error($"levels/{LevelInfoFileName} can't be read, all levels count as easy: {error.Message}");
        }
        return new();
    }
}
