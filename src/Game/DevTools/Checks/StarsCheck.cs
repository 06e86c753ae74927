using System.Text.Json;
using Dornapel.Game.Foundation;
using Dornapel.Game.Home;
using Dornapel.Game.Levels.Data;
using Dornapel.Platform.Logging;
using Dornapel.Platform.Storage;

namespace Dornapel.Game.DevTools.Checks;

/// <summary>Checks that the levels pay enough stars for all open rooms.</summary>
public sealed class StarsCheck : IAssetCheck
{
    public IEnumerable<Fault> FindFaults(AssetFiles assets)
    {
        using var store = new Preferences();
        var settings = new GameConfigManager(assets.ReadIfThere("data/settings.json"), Log.Silent);
        var published = new RemoteConfiguration(name => assets.ReadIfThere($"data/{name}"), settings, isTester: false, store, Log.Silent);
        var loader = new ResourceAssetLoader(assets, published);
        var rooms = RoomsCheck.Rooms(assets).Where(area => area.Number <= loader.GetMaxAreaCount(area.Mode))
            .Select(area => AreaContent.Read(area, ResourceAssetLoader.FolderOf(assets, area), out _)).ToList();
        // RoomsCheck reports rooms that can't be read, and LevelFilesCheck levels that can't be played because MaxLevel is too low.
        if (rooms.Contains(null) || assets.Has($"levels/{settings.LastLevel + 1}.json")) yield break;
        var price = rooms.SelectMany(room => room!.AreaTasks).Sum(task => task.StarCost);
        var pay = Enumerable.Range(1, settings.LastLevel).Select(number => assets.ReadIfThere($"levels/{number}.json")).OfType<string>()
            .Sum(StarsOf);
        if (price <= pay) yield break;
        // Nobody can say how many stars a player gets from rewards. Only those for ads don't count, as not everybody watches them.
        var hasOtherStars = assets.Find("data", ".json").Any(file => file != "data/ads.json" && assets.Read(file).Contains("\"Star\""));
        if (!hasOtherStars)
            yield return $"art/home: the tasks of all rooms cost {price} stars, but the levels pay only {pay}, so nobody can finish the "
                + "last room. Add levels, lower a starCost in a tasks.json, or raise the rewardStar of a level.";
    }

    // Reading whole levels would take much longer.
    private static int StarsOf(string level)
    {
        using var document = JsonDocument.Parse(level, JsonForms.HandwrittenTree);
        return document.RootElement.TryGetProperty(nameof(CandyLevelData.rewardStar), out var stars)
            ? stars.GetInt32()
            : new CandyLevelData().rewardStar;
    }
}
