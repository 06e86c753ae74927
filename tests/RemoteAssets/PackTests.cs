/*
 * Runs the game against a small web server on the loopback address, to test how rooms,
 * descriptions, pictures and texts are downloaded, checked, stored and replaced. The constructor
 * starts the server, publishes room 2 into a temporary folder and prepares a game whose save
 * already stands in that room, while only room 1 comes with the game. The tests press buttons
 * through DrivenGame, change what is published or set the trouble field, and restart the game to
 * see what lasts. Serve runs beside them and looks at the published folder and at trouble anew for
 * each request.
 */
using System.Net;
using System.Net.Sockets;
using System.Text;
using Dornapel.Game.Home;
using Dornapel.Game.PlayerData;
using Dornapel.Game.RemoteAssets;
using Dornapel.Game.UI;
using Dornapel.Platform.Outside;
using Dornapel.Platform.Storage;
using Dornapel.Tests.Board;

namespace Dornapel.Tests.RemoteAssets;

/// <summary>The whole game against a web server on this device, for a player whose current room is a pack.</summary>
public sealed class PackTests : IDisposable
{
    private static readonly AreaId SecondRoom = new(CharType.Character, 2);

    private readonly TempFolder temp = new();
    /// <summary>
    /// Port 0 lets the system choose a free port, which is known only after Start.
    /// </summary>
    private readonly TcpListener server = new(IPAddress.Loopback, 0);
    private readonly WebDownloads web = new();
    private readonly AssetFiles served;
    private readonly DrivenGame game;
    /// <summary>
    /// The kind of failure that Serve should act out, or empty for none. Serve ignores kinds that
    /// it doesn't know. A test must set this before the request that should fail.
    /// </summary>
    private string trouble = "";

    /// <summary>
    /// Looked up at each use, because the tests restart the game.
    /// </summary>
    private RoomsFeature Rooms => game.App.Find<RoomsFeature>()!;
    /// <summary>
    /// Kept from its first use, which must come after Start. Once the server is stopped,
    /// LocalEndpoint no longer tells the chosen port, but some tests still ask for the address
    /// then.
    /// </summary>
    private string Address => field ??= $"http://{server.LocalEndpoint}";
    /// <summary>
    /// Also empty when packs is a plain file, as in the "not writable" case, because
    /// Directory.Exists is then false.
    /// </summary>
    private string[] Unpacked => Directory.Exists($"{game.Folder}/packs") ? Directory.GetDirectories($"{game.Folder}/packs") : [];

    public PackTests()
    {
        served = new(temp.PathOf("served"));
        server.Start();
        // Nobody waits for this task. Its loop ends when the listener is stopped, since the
        // pending accept then throws.
        _ = Task.Run(Serve);
        Publish();
        game = new()
        {
            Features = () => [new RoomsFeature(), new PacksFeature()],
            Player = root =>
            {
                // Writes the save before the game reads it, so that the player is in room 2 from
                // the first start.
                var save = new DecorationSaveSystem(root.SPrefs, root.Log);
                save.LoadAllData();
                save.SetCurrentArea(2);
            },
            Options = options => options with { Outside = new() { Downloads = web } },
        };
        // Comes last, as it needs both the game and the port of the running server.
        Configure(timeout: 20);
    }

    [Fact]
    public void A_room_is_downloaded_from_its_card_and_remains_without_the_server()
    {
        Fetch().WaitUntil(() => Rooms.Areas.AreaManager.IsAreaLoaded(SecondRoom));
        // From here on, the room can only come from the disk.
        server.Stop();
        game.Kill().Drive("home");
        Assert.True(Rooms.Areas.AreaManager.IsAreaLoaded(SecondRoom));
        var storedVersions = game.Game.SPrefs.GetString(DBKeys.currentAreaVersion);
        Assert.StartsWith("""{"storedData":[{"areaNumber":1,"versionInfo":1,""", storedVersions);
        // The last brace opens the entry of the room stored last, which must be room 2.
        Assert.Contains("""{"areaNumber":2,"versionInfo":1,""", storedVersions[storedVersions.LastIndexOf('{')..]);
    }

    [Fact]
    public void Opening_the_room_that_stands_in_for_a_missing_one_is_no_visit()
    {
        // Stopped before the first start, so room 2 never arrives.
        server.Stop();
        game.Drive("home; press Switch rooms; wait 2; press Areas; press Baker; wait 5; press Visit; wait 3");
        // Room 1 stands in for room 2. A visit would have opened a panel.
        Assert.Empty(game.Look.Open);
        Assert.Equal((SecondRoom, SecondRoom with { Number = 1 }), (Rooms.Areas.Save.CurrentAreaId, Rooms.Areas.AreaManager.Active!.Id));
    }

    [Fact]
    public void A_pack_damaged_on_the_disk_is_marked_until_it_is_downloaded_again()
    {
        Fetch().Quit();
        // Assert.Single also makes sure that there is just one pack, and returns its folder.
        File.Delete($"{Assert.Single(Unpacked)}/layout.json");
        Assert.Equal("[2]", game.Drive("home").Game.SPrefs.GetString(DBKeys.UpdatedAreaDataKey));
        // Rooms 2 and 3 are missing.
        Assert.Equal(2, Rooms.Downloads!.GetTotalPendingDownloadsAreaCount());
        game.Drive("press Areas; press Get rooms").WaitUntil(() => Rooms.Areas.AreaManager.IsAreaLoaded(SecondRoom));
        // The successful download must take the room off the stored list again.
        Assert.Equal("[]", game.Game.SPrefs.GetString(DBKeys.UpdatedAreaDataKey));
    }

    [Fact]
    public void Deleting_the_players_data_deletes_the_packs()
    {
        Fetch().Game.MyDB.ResetDatabase();
        // The packs are looked for only after a restart, when the game has had time to clean up.
        game.Quit().Drive("wait 1");
        Assert.Empty(Unpacked);
    }

    [Fact]
    public void A_room_with_a_newer_version_is_marked_and_downloaded()
    {
        // One more space makes it another version.
        Publish(("tasks.json", File.ReadAllText($"{TestBoard.Assets}/art/home/character2/tasks.json") + " "));
        Fetch();
        Assert.False(Rooms.Downloads!.IsAreaUpdateAvalible(SecondRoom));
        // Publishes the plain files again. They differ from the downloaded ones by the added
        // space, so they count as an update.
        Publish();
        // The automatic update at the next start fails.
        trouble = "cut off";
        game.Quit().Drive("home; wait 1");
        // The server must work again before the download is started by hand, or the mark would
        // never go away.
        trouble = "";
        Assert.True(Rooms.Downloads!.IsAreaUpdateAvalible(SecondRoom));
        Rooms.Downloads.CheckAndStartSpecificAreaDownloadArea(SecondRoom);
        game.WaitUntil(() => !Rooms.Downloads!.IsAreaUpdateAvalible(SecondRoom));
    }

    [Fact]
    public void Missing_descriptions_are_downloaded_with_a_room_and_newer_ones_at_the_next_start()
    {
        var all = File.ReadAllText($"{TestBoard.Assets}/data/{CharactersInfoHolder.File}");
        // The game's own descriptions lack a room.
        game.Data[CharactersInfoHolder.File] = all.Replace("\"PetAreaCount\": 3", "\"PetAreaCount\": 2");
        // The wording about the oven shows which version the game uses: "cold" is its own, "hot"
        // the first download and "warm" the newer one.
        Describe("a hot oven");
        Fetch();
        Assert.Contains("a hot oven", About());
        Describe("a warm oven");
        game.Quit().Drive("home; wait 1");
        Assert.Contains("a warm oven", About());

        string About() => Rooms.Areas.CharactersInfoHolder!.GetEpisodeDetails(2, CharType.Character)!.CharacterAboutInfo;

        // Relies on the words "a cold oven" in the real file. If they change there, Replace does
        // nothing and the test fails.
        void Describe(string oven) => PackFile.Publish(served, MyAssetBundleManager.CharacterInfo,
            PackFile.Make([(CharactersInfoHolder.File, Encoding.UTF8.GetBytes(all.Replace("a cold oven", oven)))]));
    }

    [Fact]
    public void The_size_of_a_file_is_known_without_downloading_it()
    {
        const long unknownSize = -1;
        var updates = new AreaUpdateManager(game.Game);
        var sizes = new List<long>();
        updates.GetFileSize(SecondRoom.Folder, sizes.Add);
        // The answer comes through a callback while the game runs, so the game has to be driven
        // until it is there.
        game.WaitUntil(() => sizes.Count == 1);
        server.Stop();
        updates.GetFileSize(SecondRoom.Folder, sizes.Add);
        game.WaitUntil(() => sizes.Count == 2);
        Assert.Equal([new FileInfo(served.PathOf(SecondRoom.Folder)).Length, unknownSize], sizes);
    }

    [Fact]
    public void Pictures_are_downloaded_in_turn_and_a_damaged_cached_one_is_downloaded_again()
    {
        const string pictureOfOnePoint =
            "iVBORw0KGgoAAAANSUhEUgAAAAEAAAABCAYAAAAfFcSJAAAADUlEQVR42mP8z8BQDwAEhQGAhKmMIQAAAABJRU5ErkJggg==";
        served.Replace("dot", Convert.FromBase64String(pictureOfOnePoint));
        served.Replace("junk", "no picture"u8);
        var cache = new DownloadImageCacher(game.Game, game.App.Ui.Art);
        Assert.Equal(["dot True", "junk False", "dot True"], Ask("dot", "junk", "dot"));
        // One file is left after three requests: the junk is not kept, and the dot is stored once.
        var kept = Assert.Single(Directory.GetFiles($"{game.Folder}/ImageCache/DownloadCache"));
        File.WriteAllText(kept, "scratched");
        // The scratched file must be noticed and downloaded again while the server still runs. The
        // next request, with the server stopped, shows that the cache was repaired.
        Assert.Equal(["dot True"], Ask("dot"));
        server.Stop();
        Assert.Equal(["dot True"], Ask("dot"));

        // Starts all requests before waiting, and notes the answers as they come in. The list
        // therefore also shows that they are answered in the order of the requests.
        List<string> Ask(params string[] names)
        {
            var answers = new List<string>();
            foreach (var name in names)
                cache.OnStartDownloadImage($"{Address}/{name}", image => answers.Add($"{name} {image is not null}"));
            game.WaitUntil(() => answers.Count == names.Length);
            return answers;
        }
    }

    [Fact]
    public void The_side_button_downloads_the_room_and_its_panel_closes()
    {
        game.Drive("home; press Download room").WaitUntil(() => Rooms.Areas.AreaManager.IsAreaLoaded(SecondRoom)).Drive("wait 2");
        Assert.Empty(game.App.Ui.Panels.OfType<BackGroundDownloadPopup>());
    }

    [Fact]
    public void The_next_room_is_requested_when_ten_tasks_are_left()
    {
        Fetch().WaitUntil(() => Rooms.Areas.AreaManager.IsAreaLoaded(SecondRoom));
        // The check at the top of each round makes sure that nothing is requested too early. With
        // 12 tasks left, completing one leaves 11 and Running must still be null. The next leaves
        // 10, the loop ends and room 3 must be on its way.
        for (var task = 1; Rooms.Areas.TaskManager.RemainingCurrentAreaTasks > 10; task++)
        {
            Assert.Null(Rooms.Downloads!.Running);
            Rooms.Areas.Save.SetTaskCompleted(SecondRoom, task, true);
            game.App.Find<PacksFeature>()!.Handler!.CheckAndStartAutoDownloadArea();
        }
        Assert.Equal(SecondRoom with { Number = 3 }, Rooms.Downloads!.Running);
        // Lets the download end before the test does.
        game.Drive("wait 1");
    }

    [Fact]
    public void A_newer_version_replaces_the_old_one_but_a_bad_one_does_not()
    {
        Fetch();
        var first = Assert.Single(Unpacked);
        // This isn't valid JSON, but the pack is listed correctly, so only a check of its content
        // can refuse it.
        Publish(("tasks.json", "{"));
        game.Quit().Drive("home; wait 1");
        // The same folder as before shows that the bad version replaced nothing.
        Assert.Equal([first], Unpacked);
        Assert.True(Rooms.Areas.AreaManager.IsAreaLoaded(SecondRoom));

        // Another file makes it a newer version.
        Publish(("more.json", "{}"));
        game.Quit().Drive("home; wait 1");
        // The old version is deleted at the next start.
        game.Quit().Drive("home");
        Assert.True(File.Exists($"{Assert.Single(Unpacked)}/more.json"));
    }

    /// <summary>
    /// The kind is either a failure acted out by Serve or one prepared here, in the pack's files or
    /// on the disk. The reason is a part of the expected log line, and toast is the key of the text
    /// shown to the player.
    /// </summary>
    [Theory]
    [InlineData("slow", "too slowly", ToastMessage.Offline)]
    [InlineData("cut off", "is not taken", ToastMessage.Offline)]
    [InlineData("missing", "404", "Packs/Missing")]
    [InlineData("without a list", "404", "Packs/Missing")]
    [InlineData("oversized", "larger than", "Packs/Missing")]
    [InlineData("forged", "not the listed file", "Packs/Damaged")]
    [InlineData("leads out", "name is not allowed", "Packs/Damaged")]
    [InlineData("code", "name is not allowed", "Packs/Damaged")]
    [InlineData("reads a file", "no plain drawing", "Packs/Damaged")]
    [InlineData("runs a script", "no plain drawing", "Packs/Damaged")]
    [InlineData("multiplies", "no plain drawing", "Packs/Damaged")]
    [InlineData("not writable", "is not taken", "Packs/NotWritten")]
    public void A_bad_download_leaves_nothing_and_can_be_tried_again(string kind, string reason, string toast)
    {
        // The settings must be changed before the first start below. The shorter patience keeps
        // the wait for the slow server short.
        if (kind == "slow") Configure(timeout: 2);
        if (kind == "leads out") Publish(("../../evil.json", "{}"));
        if (kind == "code") Publish(("evil.dll", "MZ"));
        if (kind == "reads a file") Publish(("Room.svg", """<svg><use href="file:///etc/passwd"/></svg>"""));
        if (kind == "runs a script") Publish(("Room.svg", "<svg><script>alert(1)</script></svg>"));
        // The last part of this drawing is drawn 2^24 times.
        if (kind == "multiplies") Publish(("Room.svg", $"<svg>{string.Concat(Enumerable.Range(0, 24).Select(Twice))}<g id='a24'/></svg>"));
        game.Drive("home");
        // Set after the start, so that the requests made until then are answered normally and the
        // failure meets the pressed button.
        trouble = kind;
        // A plain file with this name keeps the game from creating the folder.
        if (kind == "not writable") File.WriteAllText($"{game.Folder}/packs", "in the way");

        // This query runs anew at each use, so WaitUntil sees a toast as soon as it appears.
        var toasts = game.App.Ui.CoverLayer.Children.OfType<ToastMessage>();
        game.Drive("press Areas; wait 5; press Download").WaitUntil(toasts.Any);
        Assert.Equal(game.App.Ui.Texts[toast], toasts.Single().Text);
        game.Drive("wait 2");
        Assert.Contains(game.Log, line => line.Contains(reason, StringComparison.Ordinal));
        Assert.Empty(Unpacked);
        // Room 1 still stands in for the missing room.
        Assert.Equal(1, Rooms.Areas.AreaManager.Active!.Id.Number);

        // Removes each cause of failure. The second try then has to succeed in the same running
        // game, without a restart.
        if (kind == "not writable") File.Delete($"{game.Folder}/packs");
        trouble = "";
        Publish();
        game.Drive("press Download").WaitUntil(() => Rooms.Areas.AreaManager.IsAreaLoaded(SecondRoom));

        // Each part draws the next one twice.
        static string Twice(int part) => $"<g id='a{part}'><use href='#a{part + 1}'/><rect fill='url(#a{part + 1})'/></g>";
    }

    [Fact]
    public void Every_room_of_the_game_is_a_valid_pack()
    {
        foreach (var room in Directory.GetDirectories($"{TestBoard.Assets}/art/home"))
        {
            var zip = PackFile.Make(Directory.GetFiles(room).Select(file => (Path.GetFileName(file), File.ReadAllBytes(file))));
            var pack = PackFile.Publish(served, Path.GetFileName(room), zip);
            // Unpack gets the entry that Publish returned for this zip, and applies its checks
            // without a server or a running game.
            PackFile.Unpack(zip, pack, new(temp.PathOf(pack.Name)));
            Assert.Equal(Directory.GetFiles(room).Length, Directory.GetFiles(temp.PathOf(pack.Name)).Length);
        }
    }

    [Fact]
    public void A_text_is_cached_for_a_day_and_only_inside_the_cache_folder()
    {
        served.Replace("news", "old"u8);
        Assert.Equal("old", Ask());
        served.Replace("news", "new"u8);
        // The server already has the new text, so this answer must come from the cache.
        Assert.Equal("old", Ask());
        Assert.Null(Ask("../out"));
        game.Quit(TimeSpan.FromDays(1));
        Assert.Equal("new", Ask());
        served.Replace("news", "a month later"u8);
        // 31 days later, the day of the month is the same again.
        game.Quit(TimeSpan.FromDays(31));
        Assert.Equal("a month later", Ask());

        // Each call makes a new cacher, so an old answer can't come from the memory of an earlier
        // one. Assert.Single also demands exactly one answer, even when it is null.
        string? Ask(string folder = "")
        {
            var answers = new List<string?>();
            new DownloadTextCacher(game.Game).OnStartDownloadText($"{Address}/news", answers.Add, folder);
            game.Drive("wait 0.2");
            return Assert.Single(answers);
        }
    }

    public void Dispose()
    {
        // The game goes first, as it still uses the server, the downloads and the folder. The
        // temporary folder goes last.
        game.Dispose();
        server.Dispose();
        web.Dispose();
        temp.Dispose();
    }

    /// <summary>
    /// Replaces the whole settings file. With a local area count of 1, room 2 has to come as a
    /// pack.
    /// </summary>
    private void Configure(int timeout) =>
        game.Data["settings.json"] = $$"""{ "characterLocalAreaCount": 1, "PackAddress": "{{Address}}", "PackPatience": {{timeout}} }""";

    /// <summary>
    /// Running is also null after a failed download, so callers must check for themselves whether
    /// the room has arrived.
    /// </summary>
    private DrivenGame Fetch() =>
        game.Drive("home; press Areas; wait 5; press Download").WaitUntil(() => Rooms.Downloads!.Running is null).Drive("wait 2");

    /// <summary>
    /// Starts from the real files of room 2 each time, so earlier changes don't add up and a call
    /// without arguments restores the good pack. A change replaces the file of that name or adds a
    /// new one.
    /// </summary>
    private void Publish(params (string Name, string Text)[] changes)
    {
        var files = Directory.GetFiles($"{TestBoard.Assets}/art/home/character2")
            .ToDictionary(file => Path.GetFileName(file), File.ReadAllBytes);
        foreach (var (name, text) in changes) files[name] = Encoding.UTF8.GetBytes(text);
        PackFile.Publish(served, SecondRoom.Folder, PackFile.Make(files.Select(file => (file.Key, file.Value))));
    }

    private async Task Serve()
    {
        // Handles one connection after the other. The client is disposed at the end of each round,
        // which closes the connection as the header announces.
        while (true)
        {
            using var client = await server.AcceptTcpClientAsync();
            var stream = client.GetStream();
            using var reader = new StreamReader(stream);
            var request = (await reader.ReadLineAsync())!.Split(' ');
            // The request line looks like "GET /news HTTP/1.1", so the name is the second part
            // without its slash.
            var name = request[1][1..];
            // The other lines of the request don't matter.
            while (await reader.ReadLineAsync() is { Length: > 0 }) { }
            // A name that isn't served gets an empty body with status 200. Only the two kinds of
            // trouble below lead to a 404.
            var body = served.Has(name) ? File.ReadAllBytes(served.PathOf(name)) : [];
            // Read once for the whole answer, and only for the pack of room 2, so other files
            // still arrive intact.
            var troubleNow = name == SecondRoom.Folder ? trouble : "";
            var isMissing = troubleNow == "missing" || (trouble == "without a list" && name == AreaCurrentGameVersion.FileName);
            // One byte more than the list says is enough to be too large.
            if (troubleNow == "oversized") body = [.. body, 0];
            // Changes one byte but not the length, so only a comparison of the content can find
            // it.
            if (troubleNow == "forged") body[100]++;
            var status = isMissing ? "404 Not Found" : "200 OK";
            await stream.WriteAsync(
                Encoding.ASCII.GetBytes($"HTTP/1.1 {status}\r\nConnection: close\r\nContent-Length: {body.Length}\r\n\r\n"));
            // Requests other than GET get just the header, whose length is enough to learn a
            // file's size. In the two cut cases the header promises the full length but only 100
            // bytes follow.
            if (request[0] == "GET") await stream.WriteAsync(troubleNow is "slow" or "cut off" ? body[..100] : body);
            // A slow server keeps the connection until the game gives up. WhenAny ignores the error of a broken connection.
            if (troubleNow == "slow") await Task.WhenAny(reader.ReadLineAsync());
        }
    }
}
