using Dornapel.Game.App;
using Dornapel.Game.Foundation;
using Dornapel.Game.Home;
using Dornapel.Game.Levels;
using Dornapel.Platform.Logging;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Storage;

namespace Dornapel.Game.DevTools.Checks;

/// <summary>Checks that every language has all texts that players read, including those of rooms, levels and countries.</summary>
public sealed class MissingTexts : IAssetCheck
{
    /// <summary>A line names at most this many texts, because a table that has just been begun lacks nearly all.</summary>
    private const int MaxNamedTexts = 5;

    /// <summary>The texts of the editor and of the testers' tools stay English.</summary>
    private static readonly string[] EnglishOnly = ["Editor/", "Bench/"];

    public IEnumerable<Fault> FindFaults(AssetFiles assets)
    {
        foreach (var (file, keys) in Find(assets))
        {
            var names = string.Join(", ", keys.Take(MaxNamedTexts).Select(key => $"\"{key}\""));
            var others = keys.Count > MaxNamedTexts ? " and others" : "";
            yield return keys.Count == 1
                ? $"{file}: {names} is missing. Translate it."
                : $"{file}: {keys.Count} texts are missing: {names}{others}. Translate them.";
        }
    }

    /// <summary>Returns the keys that are missing in each incomplete table.</summary>
    public static IEnumerable<(string File, IReadOnlyList<string> Keys)> Find(AssetFiles assets)
    {
        var keys = KeysToTranslate(assets).Distinct().ToList();
        foreach (var file in assets.Find("texts", ".json").Where(file => file != "texts/English.json"))
        {
            var table = new Translation(assets.Read(file)).KeyValueList;
            if (keys.Where(key => !table.ContainsKey(key)).ToList() is { Count: > 0 } missing) yield return (file, missing);
        }
    }

    private static IEnumerable<string> KeysToTranslate(AssetFiles assets)
    {
        var table = new Translation(assets.Read("texts/English.json")).KeyValueList.Keys
            .Where(key => !EnglishOnly.Any(prefix => key.StartsWith(prefix, StringComparison.Ordinal)));
        var rooms = RoomsCheck.Rooms(assets).Select(area => AreaContent.Read(area, ResourceAssetLoader.FolderOf(assets, area), out _))
            .OfType<AreaContent>().SelectMany(StoryWords.KeysOf);
        var figures = new Figures(name => assets.ReadIfThere($"data/{name}"), Log.Silent);
        var episodes = figures.Read<CharactersInfoHolder>()?.AllEpisodesDetails.SelectMany(StoryWords.KeysOf) ?? [];
        var cards = TextsCheck.LevelFiles(assets).Select(file => TextsCheck.ReadOrNull(() => LevelReader.Read(file, assets.Read(file))))
            .SelectMany(level => level is null ? [] : new[] { level.candyInfoData.headerText, level.candyInfoData.descText });
        var countries = figures.Read<Countries>()?.Names.Values.Select(CountryWords.KeyOf) ?? [];
        return table.Concat(rooms).Concat(episodes).Concat(cards).Concat(countries).Where(key => key != "");
    }
}
