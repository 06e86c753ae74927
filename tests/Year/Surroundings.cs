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

/// <summary>Simulates the surroundings of a game: the web behind its connection, a full disk, and low memory.</summary>
internal sealed class Surroundings(Cable cable, Dice dice) : IDownloads
{
    private const string Site = "https://bakery.example";
    private const long EnoughBytes = 8L << 30;
    private const long LowMemoryBytes = 50 << 20;

    private readonly FakeOutside web = new();
    private bool isDiskFull = true;

    /// <summary>
    /// Returns the options for one start of the game, with a made-up web, disk and device. Memory is low at one start in 40.
    /// </summary>
    public GameOptions AddTo(GameOptions options)
    {
        var memory = dice.Next(40) == 0 ? LowMemoryBytes : EnoughBytes;
        var machine = new Machine("Kitchen", "Made up", memory, TotalMemory: EnoughBytes);
        return options with
        {
            Outside = new() { Downloads = this },
            ReadDevice = () => machine,
            ReadFreeSpace = _ => isDiskFull ? 0 : EnoughBytes,
        };
    }

    /// <summary>
    /// Publishes a list of the maker's other games, and the later rooms as packs. Returns the settings with all addresses.
    /// </summary>
    public string PublishWeb()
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
        var addressNames = settings.Select(setting => setting.Key).Where(name => name.EndsWith("Link") || name == "MoreAppsList");
        foreach (var name in addressNames.ToList())
            settings[name] = $"{Site}/{name}";
        settings["PackAddress"] = $"{Site}/packs";
        settings["characterLocalAreaCount"] = 1;
        return settings.ToJsonString();
    }

    /// <summary>The player frees some space when the game asks for it.</summary>
    public void FreeSpaceFor(Popup panel)
    {
        if (panel is DeviceSpaceFullPopupUI) isDiskFull = false;
    }

    public Task<Download> Get(Uri address, double seconds) =>
        cable.IsCut ? Task.FromResult(new Download(null, "The cable is cut.")) : web.Get(address, seconds);
}
