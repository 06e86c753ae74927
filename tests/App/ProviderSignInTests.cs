/*
 * Plays whole games against servers started inside the tests and checks what a sign-in with Google
 * or Apple leaves behind. The sign-in tests share one pattern: set the person for whom the
 * provider answers, drive the game by a script of presses and waits, then compare the game's
 * state, and in two tests the server's documents as a staff visitor reads them. The browser here
 * only requests the page that it is given, so no person has to act. The clock test uses a server
 * without a provider and starts it late.
 */
using Dornapel.Game.PlayerData;
using Dornapel.Game.Social.Data;
using Dornapel.Game.Social.Teams;
using Dornapel.Platform.Online;
using Dornapel.Platform.Outside;
using Dornapel.Tests.Server;
using SkiaSharp;

namespace Dornapel.Tests.App;

public sealed class ProviderSignInTests : IDisposable
{
    /// <summary>
    /// Tests change its Person and MixesUpDevices between two scripts, so a script has to wait
    /// until its sign-in is over before the next change. xUnit creates a new instance of this class
    /// for each test, so these settings don't reach another test.
    /// </summary>
    private readonly OpenIdProvider provider = new();

    public void Dispose() => provider.Dispose();

    [Fact]
    public void A_player_who_declines_in_the_browser_can_try_again_and_gets_the_accounts_name_and_picture()
    {
        using var server = new TestServer(new() { Providers = [provider.For("GOOGLE"), provider.For("APPLE")] }, new MemoryStore());
        using var browser = new Browser();
        var web = new Web();
        using var game = new DrivenGame
        {
            Level = 9,
            CloudHost = server.Host,
            Options = options => options with { Outside = new() { Browser = browser, Downloads = web } },
        };

        // Without a person the provider signs nobody in. The game must stay signed out and keep
        // the button, because the second script presses it again without reopening the page.
        provider.Person = null;
        game.Drive("home; press Settings; press SignIn; press Sign in with Google; wait 1");
        Assert.False(game.Game.GameUtilities.IsLoggedIn);
        provider.Person = "ann";
        game.Drive("press Sign in with Google; press OK; wait 1");

        using var staff = new Visitor(server.Host, TestCloud.StaffKey);
        // The store began empty and this is its first player, so the documents are those of ID
        // "1".
        var record = staff.Read(DocumentPaths.GetLBUserData("1"))!;
        // The name and the mail address come from the account and the level from the game. The
        // name is the account's only because this player hasn't chosen one; the next test covers
        // the other case.
        Assert.Equal(("ann", "ann@example.org", 9), (record.Text("DisplayName"), record.Text("EmailId"), record.Int("ReachLevel")));
        Assert.Equal("GoogleLogin", game.Game.SPrefs.GetString(TeamChatModuleCommonStringKeys.WihchLoginType));

        var community = game.App.Find<TeamsFeature>()!.Community!;
        // The game never opens an address that a stranger has written.
        var stranger = new LBUserDetail { ID = "2", ProfilePicURL = "https://example.org/stranger.png" };
        var strangersPicture = new ProfilePictureController(community, stranger, size: 100);
        // Without a user the controller shows the signed-in player's own picture.
        var ownPicture = new ProfilePictureController(community, size: 100);
        game.Drive("wait 1");
        var avatars = community.Social.teamModuleScriptable;
        // The own picture is the downloaded one. The stranger gets the avatar that follows from
        // the ID "2", although the profile has a picture address.
        Assert.Equal("Imported", ownPicture.AvtarImgSprite.Picture.Name);
        Assert.Equal(avatars.AvtarSpritePic(avatars.FaceOf("2", 0)), strangersPicture.AvtarImgSprite.Picture.Name);
        // Comparing the whole list also shows that the stranger's address was never requested, and
        // that the own picture was requested just once.
        Assert.Equal(["https://example.org/ann.png"], web.RequestedAddresses);
    }

    [Fact]
    public void A_chosen_name_and_picture_stay_and_a_second_account_can_be_added()
    {
        using var server = new TestServer(new() { Providers = [provider.For("GOOGLE"), provider.For("APPLE")] }, new MemoryStore());
        using var browser = new Browser();
        using var game = new DrivenGame
        {
            Level = 9,
            CloudHost = server.Host,
            Player = root =>
            {
                // Both are set while the player is prepared, before any sign-in, so they count as
                // the player's own choice.
                root.SPrefs.SetString(DBKeys.Login_UserName, "Chef");
                root.SPrefs.SetInt(DBKeys.AvtarKey, 3);
            },
            Options = options => options with { Outside = new() { Browser = browser } },
        };
        provider.Person = "ann";
        game.Drive("home; press Settings; press SignIn; press Sign in with Google; press OK; wait 1");
        using var staff = new Visitor(server.Host, TestCloud.StaffKey);
        var record = staff.Read(DocumentPaths.GetLBUserData("1"))!;
        // Only the mail address is taken from the account. The name "ann" must not replace "Chef",
        // nor the account's picture avatar 3.
        Assert.Equal(("Chef", 3, "ann@example.org"), (record.Text("DisplayName"), record.Int("AvtarPic"), record.Text("EmailId")));

        // Makes the server turn the next sign-in down. The game has to say so and leave the button
        // in place, since the script presses it again without leaving the page.
        provider.MixesUpDevices = true;
        game.Drive("press SignIn; wait 1; press Sign in with Apple ID; wait 1");
        Assert.Contains(game.Look.Texts, text => text.Contains("didn't accept this sign-in"));
        provider.MixesUpDevices = false;
        // The button for Apple goes away once that account is added, so its absence is the sign of
        // success.
        game.Drive("press Sign in with Apple ID; wait 1").Expect(look => !look.Controls.Contains("Sign in with Apple ID"));
        // The failed attempt has left nothing behind, and the added account stands beside the
        // earlier bindings instead of replacing them.
        Assert.Equal(["GOOGLE", "Device", "APPLE"], staff.Read(DocumentPaths.GetBindings("1"))!.Keys);

        // Both accounts belong to the same player, who keeps what was won while signed out.
        game.Drive("press Sign out").Game.SPrefs.SetInt(DBKeys.Level, 14);
        // Apple alone leads back to player "1", who first came with Google. The server's save had
        // level 9, so 14 can only come from the signed-out game, and the next line checks that it
        // was uploaded too.
        game.Drive("press SignIn; wait 1; press Sign in with Apple ID; wait 1; home; wait 1; home").Expect(look => look.Level == 14);
        Assert.Equal(("1", 14), (game.Game.CloudSave.PlayerId, staff.Read(DocumentPaths.GetSavaUserDataDetails("1"))!.Int(DBKeys.Level)));
    }

    [Fact]
    public void Signing_in_at_another_server_takes_only_the_players_own_save_along()
    {
        using TestServer first = new(new() { Providers = [provider.For("GOOGLE")] }, new MemoryStore()),
            second = new(new() { Providers = [provider.For("GOOGLE")] }, new MemoryStore());
        using var browser = new Browser();
        // The options below read this variable whenever they are evaluated, so assigning another
        // server redirects the game at its next start.
        var serverAtNextStart = first;
        using var game = new DrivenGame
        {
            Level = 9,
            Options = options => options with { CloudHost = serverAtNextStart.Host, Outside = new() { Browser = browser } },
        };
        // Ann brings level 9 to the first server. Bob, who uses the same game next, begins at 1
        // and doesn't inherit it. Ann finds her 9 again, and then takes it along to the second
        // server, where she has never been.
        SignIn("ann", first, expectedLevel: 9);
        SignIn("bob", second, expectedLevel: 1);
        SignIn("ann", first, expectedLevel: 9);
        SignIn("ann", second, expectedLevel: 9);

        // Both servers accept the progress that was made after a deletion at one of them.
        SignIn("cleo", second, expectedLevel: 1, "press DeleteData; press Delete data; press Delete for good; wait 4");
        game.Game.SPrefs.SetInt(DBKeys.Level, 5);
        // The first server has never seen Cleo and the second has deleted her data, yet both must
        // end with the level 5 that was reached afterwards.
        SignIn("cleo", first, expectedLevel: 5);
        SignIn("cleo", second, expectedLevel: 5);

        void SignIn(string person, TestServer server, int expectedLevel, string then = "press SignIn; press Sign out")
        {
            // Person and server have to be set before the game quits and starts again. The level
            // is checked while the player is still signed in, and the default ending signs out so
            // that the next call finds the sign-in button.
            provider.Person = person;
            serverAtNextStart = server;
            game.Quit().Drive("home; press Settings; press SignIn; wait 1; press Sign in with Google; wait 1; home; wait 1; home");
            game.Expect(look => look.Level == expectedLevel).Drive($"home; press Settings; {then}");
        }
    }

    [Fact]
    public void The_game_uses_its_servers_clock_once_it_is_connected()
    {
        using var server = new TestServer();
        // Stopped at once, the server still provides an address for the game, but nothing answers
        // there yet.
        server.Stop();
        // A date far from the real one makes the two clocks impossible to confuse.
        using var game = new DrivenGame { Level = 9, Now = new(2001, 1, 1, 0, 0, 0, DateTimeKind.Utc), CloudHost = server.Host };
        var calendar = game.Drive("home").Game.Calendar;
        Assert.Equal((false, 2001), (calendar.IsCheckedServerTime, calendar.Now.Year));

        var before = TimeProvider.System.GetUtcNow().UtcDateTime;
        server.Start();
        // The server works in real time while the game's time moves only when driven. Each check
        // therefore drives the game a little, and the real time that this may take is limited.
        Assert.True(SpinWait.SpinUntil(() => game.Drive("wait 0.02").Game.Cloud.IsOnline, Patience.Limit));
        game.WaitUntil(() => calendar.IsCheckedServerTime);

        // The lower bound was taken before the server started, so the game's own date in 2001
        // would fail here. The upper one leaves room for the time that has passed since.
        Assert.InRange(calendar.Now, before, before.AddHours(1));
    }

    private sealed class Web : IDownloads
    {
        public List<string> RequestedAddresses { get; } = [];

        public Task<Download> Get(Uri address, double seconds)
        {
            RequestedAddresses.Add($"{address}");
            // Any address gets a real PNG of 8 x 8 pixels, so the game can decode it. ToArray
            // copies the bytes before the picture and the encoded data are disposed of.
            using var picture = new SKBitmap(8, 8);
            using var file = picture.Encode(SKEncodedImageFormat.Png, 100);
            return Task.FromResult(new Download(file.ToArray()));
        }
    }

    private sealed class Browser : HttpClient, IBrowser
    {
        public bool Open(Uri page)
        {
            // The request is started and not awaited, so the game goes on while the page loads, as
            // with a real browser. Disposing of the client at the end of the test cancels what is
            // still running.
            _ = GetAsync(page);
            return true;
        }
    }
}
