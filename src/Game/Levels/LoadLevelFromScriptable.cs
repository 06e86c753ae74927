using System.Text.Json;
using Dornapel.Game.Levels.Data;
using Dornapel.Platform.Logging;

namespace Dornapel.Game.Levels;

/// <summary>The levels that come with the game, and what is known of each before it is read.</summary>
/// <param name="readFile">The text of a file among the levels, by its name; null when there is none.</param>
public sealed partial class LoadLevelFromScriptable(Func<string, string?> readFile, Log log)
{
    internal const string LevelInfoFileName = "LevelInfoCollection.json";

    /// <summary>Null: no level is downloaded.</summary>
    public LevelLoadFromJsonHandler? Downloads { get; set; }

    private readonly Lazy<CandyLevelsAllInfo> index = new(() => ReadIndex(readFile(LevelInfoFileName), log));

    private ILookup<(CandyLevelTypeEnum Type, int Number), CandyLevelInfo> LevelMap =>
        field ??= index.Value.candyLevelInfos.ToLookup(info => (info.canyLeveltype, info.levelNo));

    /// <summary>A fresh record of a level; null when there is no level of that number.</summary>
    /// <exception cref="BrokenLevelException">The file can't be played.</exception>
    public CandyLevelData? DirectGetLevelFromResource(int number) =>
        readFile($"{number}.json") is { } text ? LevelReader.Read($"levels/{number}.json", text) : null;

    /// <summary>The same, but a newer form that has been downloaded comes first.</summary>
    public CandyLevelData? GetLevel(int number) => Downloads?.GetLevel(number) ?? DirectGetLevelFromResource(number);

    public CandyLevelsAllInfo GetLevelInfoCollection() => index.Value;

    /// <summary>The index's entries for somebody, by number.</summary>
    public List<CandyLevelInfo> GetLevelsInfo(CandyLevelTypeEnum type) =>
        [.. index.Value.candyLevelInfos.Where(info => info.canyLeveltype == type).OrderBy(info => info.levelNo)];

    public bool IsHardLevel(int number, CandyLevelTypeEnum type = CandyLevelTypeEnum.MainUser) =>
        GetLevelDifficulty(number, type) == CandyLevelDifficulty.HardLevel;

    /// <summary>Levels that the index does not name are easy.</summary>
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
