using System.Text.Json;
using Dornapel.Game.Levels.Data;
using Dornapel.Platform.Logging;

namespace Dornapel.Game.Levels;

/// <summary>The levels that come with the game, and the index that says how hard each is.</summary>
/// <param name="readFile">Returns the text of a level file by its name, or null if there is none.</param>
public sealed partial class LoadLevelFromScriptable(Func<string, string?> readFile, Log log)
{
    internal const string LevelInfoFileName = "LevelInfoCollection.json";

    /// <summary>Null if the game downloads no levels.</summary>
    public LevelLoadFromJsonHandler? Downloads { get; set; }

    private readonly Lazy<CandyLevelsAllInfo> index = new(() => ReadIndex(readFile(LevelInfoFileName), log));

    private ILookup<(CandyLevelTypeEnum Type, int Number), CandyLevelInfo> LevelMap =>
        field ??= index.Value.candyLevelInfos.ToLookup(info => (info.canyLeveltype, info.levelNo));

    /// <summary>Reads a new copy of a level from its file. Returns null if there is no such level.</summary>
    /// <exception cref="BrokenLevelException">The file can't be played.</exception>
    public CandyLevelData? DirectGetLevelFromResource(int number) =>
        readFile($"{number}.json") is { } text ? LevelReader.Read($"levels/{number}.json", text) : null;

    /// <summary>Returns the downloaded version of a level if there is one, and otherwise the one that came with the game.</summary>
    public CandyLevelData? GetLevel(int number) => Downloads?.GetLevel(number) ?? DirectGetLevelFromResource(number);

    public CandyLevelsAllInfo GetLevelInfoCollection() => index.Value;

    /// <summary>The index's entries for one audience, sorted by level.</summary>
    public List<CandyLevelInfo> GetLevelsInfo(CandyLevelTypeEnum type) =>
        [.. index.Value.candyLevelInfos.Where(info => info.canyLeveltype == type).OrderBy(info => info.levelNo)];

    public bool IsHardLevel(int number, CandyLevelTypeEnum type = CandyLevelTypeEnum.MainUser) =>
        GetLevelDifficulty(number, type) == CandyLevelDifficulty.HardLevel;

    /// <summary>Levels that are missing from the index are easy.</summary>
    public CandyLevelDifficulty GetLevelDifficulty(int number, CandyLevelTypeEnum type = CandyLevelTypeEnum.MainUser) =>
        LevelMap[(type, number)].FirstOrDefault()?.candyLevelDifficultyType ?? CandyLevelDifficulty.EasyLevel;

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
