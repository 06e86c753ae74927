using Dornapel.Game.App;
using Dornapel.Game.Foundation;
using Dornapel.Game.Home;
using Dornapel.Game.Levels;
using Dornapel.Platform.Logging;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Storage;

namespace Dornapel.Game.DevTools.Checks;

/// <summary>Every language has all that a player reads: the English table, and the words of rooms, levels and countries.</summary>
public sealed class MissingTexts : IAssetCheck
{
    /// <summary>The words of those who make and test the game stay English.</summary>
    private static readonly string[] Workshop = ["Editor/", "Bench/"];

    public IEnumerable<string> FindFaults(AssetFiles assets)
    {
        var keys = KeysOfPlayers(assets).Distinct().ToList();
        foreach (var file in assets.Find("texts", ".json").Where(file => file != "texts/English.json"))
        {
            var table = new Translation(assets.Read(file)).KeyValueList;
            foreach (var key in keys.Where(key => !table.ContainsKey(key))) yield return $"{file}: \"{key}\" is missing. Translate it.";
        }
    }

    private static IEnumerable<string> KeysOfPlayers(AssetFiles assets)
    {
        var table = new Translation(assets.Read("texts/English.json")).KeyValueList.Keys
            .Where(key => !Workshop.Any(family => key.StartsWith(family, StringComparison.Ordinal)));
        var rooms = RoomsCheck.Rooms(assets).Select(area => AreaContent.Read(area, ResourceAssetLoader.FolderOf(assets, area), out _))
            .OfType<AreaContent>().SelectMany(StoryWords.KeysOf);
        var figures = new Figures(name => assets.ReadIfThere($"data/{name}"), Log.Silent);
        var episodes = figures.Read<CharactersInfoHolder>()?.AllEpisodesDetails.SelectMany(StoryWords.KeysOf) ?? [];
        var cards = TextsCheck.LevelFiles(assets).Select(file => TextsCheck.Try(() => LevelReader.Read(file, assets.Read(file))))
            .SelectMany(level => level is null ? [] : new[] { level.candyInfoData.headerText, level.candyInfoData.descText });
        var countries = figures.Read<Countries>()?.Names.Values.Select(CountryWords.KeyOf) ?? [];
        return table.Concat(rooms).Concat(episodes).Concat(cards).Concat(countries).Where(key => key != "");
    }
}
