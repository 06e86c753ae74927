using System.Text;
using System.Text.Json;
using System.Text.Json.Nodes;
using Dornapel.Game;
using Dornapel.Game.Home;
using Dornapel.Game.RemoteAssets;
using Dornapel.Game.UI;
using Dornapel.Platform.Chance;
using Dornapel.Platform.Outside;
using Dornapel.Platform.Storage;

namespace Dornapel.Tests.Year;

/// <summary>Stands in for what lies around a game: the web at the end of its cable, a full disk, and memory that runs short.</summary>
internal sealed class Surroundings(Cable cable, Dice dice) : IDownloads
{
    private const string Site = "https://bakery.example";
    private const long Plenty = 8L << 30;

    private readonly Pretence web = new();
    private bool isDiskFull = true;

    /// <summary>For one start of the game.</summary>
    public GameOptions Around(GameOptions options)
    {
        var machine = new Machine("Kitchen", "Made up", dice.Next(40) == 0 ? 50 << 20 : Plenty, Plenty);
        return options with
        {
            Outside = new() { Downloads = this },
            ReadMachine = () => machine,
            ReadFreeSpace = _ => isDiskFull ? 0 : Plenty,
        };
    }

    /// <summary>Publishes the maker's pages, his other games, and the later rooms as packs. Gives the settings that lead there.</summary>
    public string OpenTheWeb()
    {
        var assets = new AssetFiles(AssetFolder.Find());
        using var temp = new TempFolder();
        foreach (var area in new AreaId[] { new(CharType.Character, 2), new(CharType.Character, 3) })
        {
            var files = from file in Directory.GetFiles(assets.PathOf($"art/home/{area.Folder}"))
                        select (Path.GetFileName(file), File.ReadAllBytes(file));
            PackFile.Publish(new(temp.Path), area.Folder, PackFile.Make(files));
        }
        foreach (var file in Directory.GetFiles(temp.Path)) web.Files[$"{Site}/packs/{Path.GetFileName(file)}"] = File.ReadAllBytes(file);
        web.Files[$"{Site}/MoreAppsList"] = Encoding.UTF8.GetBytes($$"""
            [ { "id": 1, "package_name": "{{Site}}/jam", "app_name": "Jam", "section_id": "1.New" } ]
            """);

        var settings = JsonNode.Parse(
            assets.ReadIfThere("data/settings.json")!, documentOptions: new() { CommentHandling = JsonCommentHandling.Skip })!.AsObject();
        foreach (var name in settings.Select(one => one.Key).Where(name => name.EndsWith("Link") || name == "MoreAppsList").ToList())
            settings[name] = $"{Site}/{name}";
        settings["PackAddress"] = $"{Site}/packs";
        settings["characterLocalAreaCount"] = 1;
        return settings.ToJsonString();
    }

    /// <summary>The player makes room when he is asked to.</summary>
    public void Heed(Popup panel) => isDiskFull &= panel is not DeviceSpaceFullPopupUI;

    public Task<Download> Get(Uri address, double seconds) =>
        cable.IsCut ? Task.FromResult(new Download(null, "The cable is cut.")) : web.Get(address, seconds);
}
