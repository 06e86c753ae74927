using System.Net;
using System.Net.Sockets;
using Dornapel.Platform.Logging;
using Dornapel.Platform.Online;
using Dornapel.Platform.Storage;
using Dornapel.Server;
using Microsoft.IdentityModel.JsonWebTokens;
using Microsoft.IdentityModel.Tokens;

namespace Dornapel.Tests.Server;

public sealed class SignInTests : IDisposable
{
    private readonly HttpClient browser = new();
    private readonly OpenIdProvider provider = new();
    private readonly TestServer server;
    private Task<string>? page;

    public SignInTests() => server = new(new() { Providers = [provider.For("GOOGLE"), provider.For("APPLE")] }, new MemoryStore());

    public void Dispose()
    {
        server.Dispose();
        browser.Dispose();
        provider.Dispose();
    }

    [Fact]
    public void After_a_sign_out_the_next_player_chooses_an_account_and_gets_a_separate_id()
    {
        using Visitor desk = Device(), staff = new(server.Host, TestCloud.StaffKey);
        Assert.Equal(["GOOGLE", "APPLE"], desk.Await(desk.Cloud.Platforms()).Value);
        Assert.Equal(CloudStatus.Refused, desk.Await(desk.Cloud.SignIn(Account.Local)).Status);

        Assert.True(SignIn(desk, "GOOGLE", "ann") is { PlayerId: "1", IsNew: true, Email: "ann@example.org", Name: "ann" });
        Assert.Null(provider.Prompt);
        desk.Set($"{Collections.Saves}/1", new() { ["CoinsStorage"] = 7 });
        desk.Cloud.SignOut();
        Assert.Equal(CloudStatus.Refused, desk.Await(desk.Cloud.Read($"{Collections.Saves}/1")).Status);

        Assert.True(SignIn(desk, "APPLE", "bob") is { PlayerId: "2", IsNew: true });
        Assert.Equal("select_account", provider.Prompt);
        Assert.Equal("""{"GOOGLE":["ann@example.org"]}""", staff.Read($"{Collections.Bindings}/1")!.Body.ToString());
        desk.Cloud.SignOut();
        Assert.True(SignIn(desk, "GOOGLE", "ann") is { PlayerId: "1", IsNew: false });
        Assert.Equal(7, desk.Read($"{Collections.Saves}/1")!.Int("CoinsStorage"));
    }

    [Fact]
    public void A_signed_in_player_adds_a_second_account_and_staff_can_separate_the_two_for_good()
    {
        using Visitor desk = Device(), laptop = Device(), staff = new(server.Host, TestCloud.StaffKey);
        Assert.Equal(CloudStatus.Refused, Add(desk, "APPLE", "ann"));
        SignIn(desk, "GOOGLE", "ann");
        SignIn(laptop, "APPLE", "bob");
        Assert.Equal((CloudStatus.Conflict, SignInFault.Taken), (Add(desk, "APPLE", "bob"), desk.Cloud.LastFault));
        // A player can have only one account of each platform.
        Assert.Equal(CloudStatus.Conflict, Add(desk, "GOOGLE", "cid"));
        Assert.Equal((CloudStatus.Done, "1"), (Add(desk, "APPLE", "ann"), desk.Id));
        Assert.Equal("1", SignIn(laptop, "APPLE", "ann").PlayerId);

        staff.Commit(Write.Update($"{Collections.Bindings}/1", new() { ["APPLE"] = Array.Empty<string>() }));
        Assert.Equal(CloudStatus.Refused, laptop.Try(Write.Set($"{Collections.Saves}/1", new())));
        Assert.Null(laptop.Cloud.PlayerId);
        desk.Set($"{Collections.Saves}/1", new());
        // The player still can't add another Apple account.
        Assert.Equal(CloudStatus.Conflict, Add(desk, "APPLE", "eve"));
        Assert.Equal("3", SignIn(laptop, "APPLE", "ann").PlayerId);

        CloudStatus Add(Visitor device, string platform, string person)
        {
            provider.Person = person;
            return device.Await(device.Cloud.AddAccount(platform)).Status;
        }
    }

    [Fact]
    public void Players_can_sign_in_after_the_provider_changes_its_keys_and_the_browser_shows_the_result()
    {
        using var desk = Device();
        for (var i = 0; i < 3; i++)
        {
            Assert.Equal("1", SignIn(desk, "GOOGLE", "ann").PlayerId);
            Assert.Contains("You can close this page", LastPage);
            provider.ChangeKeys();
        }
        desk.Cloud.SignOut();

        provider.MixesUpDevices = true;
        Assert.Equal(CloudStatus.Refused, desk.Await(desk.Cloud.SignIn("GOOGLE")).Status);
        Assert.Equal(SignInFault.Refused, desk.Cloud.LastFault);
        Assert.Contains("This has not worked", LastPage);
        Assert.Contains("made for another device", Assert.Single(server.Refusals));
    }

    [Fact]
    public void A_name_missing_from_the_token_is_requested_from_the_provider()
    {
        provider.IsTerse = true;
        using var desk = Device();
        Assert.True(SignIn(desk, "GOOGLE", "ann") is { Name: "ann", Email: "ann@example.org", Picture: "https://example.org/ann.png" });
    }

    [Fact]
    public void A_server_on_another_port_gets_neither_the_session_nor_the_key_of_the_first()
    {
        using var host = new LocalHost();
        var keys = new Keyring();
        using (var old = new Visitor(new Named(host, "play.example"), keyring: keys)) Assert.Equal("1", old.SignIn().PlayerId);

        // The old session is stored under a name that both addresses share. It goes to the first one that asks.
        using Visitor port443 = new(new Named(host, "https://play.example:443", FormerName: "play.example"), keyring: keys),
            port8443 = new(new Named(host, "https://play.example:8443", FormerName: "play.example"), keyring: keys);
        Assert.Equal(("1", null), (port443.Cloud.PlayerId, port8443.Cloud.PlayerId));
        Assert.Equal(("1", "2"), (port443.SignIn().PlayerId, port8443.SignIn().PlayerId));

        string[] servers = ["http://play.example", "https://play.example", "https://play.example:8443", "https://localhost:8443"];
        Assert.Equal(4, servers.Select(address => new RemoteHost([new(address)], Log.Silent).Name).Distinct().Count());
    }

    [Fact]
    public void A_player_who_declines_in_the_browser_or_cancels_in_the_game_is_not_signed_in()
    {
        using var desk = Device();
        provider.Person = null;
        Assert.Equal(CloudStatus.Failed, desk.Await(desk.Cloud.SignIn("GOOGLE")).Status);
        Assert.Equal(SignInFault.Declined, desk.Cloud.LastFault);
        desk.Cloud.OpenBrowser = _ => desk.Clocks.Mailbox.Post(desk.Cloud.CancelSignIn);
        Assert.Equal(CloudStatus.Failed, desk.Await(desk.Cloud.SignIn("GOOGLE")).Status);
        Assert.Equal((null, null), (desk.Cloud.LastFault, desk.Cloud.PlayerId));
    }

    [Fact]
    public void A_fault_of_the_provider_is_not_taken_for_a_cancelled_sign_in()
    {
        using var desk = Device();
        provider.Error = "server_error";
        Assert.False(desk.Await(desk.Cloud.SignIn("GOOGLE")).IsThere);
        Assert.Equal(SignInFault.Failed, desk.Cloud.LastFault);
    }

    [Fact]
    public async Task Forged_expired_foreign_or_stolen_tokens_are_refused_and_a_sign_out_ends_the_session_everywhere()
    {
        var device = Secrets.New();
        var now = TimeProvider.System.GetUtcNow().UtcDateTime;
        using var connection = server.Host.Connect(new(), new NoWatcher());
        Action<SecurityTokenDescriptor>[] faults =
        [
            token => token.SigningCredentials = OpenIdProvider.NewSignature(),
            token => token.SigningCredentials = null,
            token => token.Expires = now.AddMinutes(-5),
            token => token.Audience = "another-game",
            token => token.Issuer = "https://example.org/",
            token => token.Claims["nonce"] = Secrets.NonceFor(server.Host.Name, "another device"),
        ];
        foreach (var fault in faults)
        {
            Assert.Equal(CloudStatus.Refused, (await connection.Send(new Call.SignIn("GOOGLE", Token(fault), device))).Status);
        }

        using var desk = Device();
        Assert.Equal("1", SignIn(desk, "APPLE", "ann").PlayerId);
        // This connection isn't signed in, so it can't add an account.
        Assert.Equal(CloudStatus.Refused, (await connection.Send(new Call.SignIn("GOOGLE", Token(_ => { }), device, Adds: true))).Status);
        var eve = await connection.Send(new Call.SignIn("GOOGLE", Token(_ => { }), device));
        Assert.Equal("2", eve.Account!.PlayerId);

        using var signedIn = server.Host.Connect(new(eve.Session), new NoWatcher());
        Assert.Equal(CloudStatus.Missing, (await signedIn.Send(new Call.Find(Query.One($"{Collections.Saves}/2")))).Status);
        using var sameSession = server.Host.Connect(new(eve.Session), new NoWatcher());
        var save = new Call.Commit([Write.Set($"{Collections.Saves}/2", [])]);
        Assert.Equal(CloudStatus.Done, (await sameSession.Send(save)).Status);
        await signedIn.Send(new Call.SignOut());
        var late = await sameSession.Send(save);
        Assert.Equal((CloudStatus.Refused, SessionEnd.Over), (late.Status, late.SessionEnd));
        using var afterSignOut = server.Host.Connect(new(eve.Session), new NoWatcher());
        Assert.Equal(CloudStatus.Refused, (await afterSignOut.Send(new Call.Find(Query.One($"{Collections.Saves}/2")))).Status);

        string Token(Action<SecurityTokenDescriptor> change) => TokenFor(device, change);
    }

    [Fact]
    public async Task If_a_provider_cannot_be_reached_the_log_says_so_in_one_line()
    {
        var device = Secrets.New();
        using var connection = server.Host.Connect(new(), new NoWatcher());
        provider.Pause = Task.FromException(new IOException());
        var reply = await connection.Send(new Call.SignIn("GOOGLE", TokenFor(device, _ => { }), device));
        Assert.Equal(CloudStatus.Failed, reply.Status);
        Assert.Matches("^A call to SignIn has failed: .* doesn't return its keys: InternalServerError$", Assert.Single(server.Errors));
    }

    [Fact]
    public async Task If_a_providers_certificate_is_not_trusted_the_log_says_so()
    {
        using var untrusted = new UntrustedHost();
        using var lonely = new TestServer(new() { Providers = [new("GOOGLE", $"{untrusted.Address}", ClientId: "x")] }, new MemoryStore());
        using var connection = lonely.Host.Connect(new(), new NoWatcher());
        await connection.Send(new Call.SignIn("GOOGLE", Secrets.New(), Secrets.New()));
        Assert.Matches($"issuer {untrusted.Address} doesn't return its keys: .*certificate", Assert.Single(lonely.Errors));
    }

    [Fact]
    public async Task If_a_provider_hangs_up_the_log_says_more_than_that_there_is_an_inner_exception()
    {
        using var door = new TcpListener(IPAddress.Loopback, 0);
        door.Start();
        _ = HangUp();
        var issuer = $"https://localhost:{((IPEndPoint)door.LocalEndpoint).Port}";
        using var lonely = new TestServer(new() { Providers = [new("GOOGLE", issuer, ClientId: "x")] }, new MemoryStore());
        using var connection = lonely.Host.Connect(new(), new NoWatcher());
        await connection.Send(new Call.SignIn("GOOGLE", Secrets.New(), Secrets.New()));
        Assert.DoesNotContain("see inner exception", Assert.Single(lonely.Errors));

        async Task HangUp()
        {
            while (true) (await door.AcceptSocketAsync()).Dispose();
        }
    }

    [Fact]
    public async Task Requesting_the_key_of_a_forged_token_delays_no_other_player()
    {
        var device = Secrets.New();
        using var eve = server.Host.Connect(new(), new NoWatcher());
        // Players who have not signed in yet share a quota with others at their address. Staff have their own, so Ann connects as staff.
        using var ann = server.Host.Connect(new(StaffKey: TestCloud.StaffKey), new NoWatcher());
        Assert.Equal(CloudStatus.Done, (await SignIn(ann)).Status);
        var pause = new TaskCompletionSource();
        provider.Pause = pause.Task;
        var forged = SignIn(eve, token => token.SigningCredentials = OpenIdProvider.NewSignature());
        Assert.Equal(CloudStatus.Done, (await SignIn(ann)).Status);
        Assert.False(forged.IsCompleted);
        pause.SetResult();
        Assert.Equal(CloudStatus.Refused, (await forged).Status);

        Task<Reply> SignIn(ICloudConnection connection, Action<SecurityTokenDescriptor>? change = null) =>
            connection.Send(new Call.SignIn("GOOGLE", TokenFor(device, change ?? (_ => { })), device));
    }

    [Fact]
    public void A_hostile_server_cannot_use_its_players_sign_ins_at_another_server()
    {
        // The hostile server forwards everything that the game sends, in order to sign in as the player at the honest server.
        using var hostile = new Cable(server.Address);
        using var desk = Device(new RemoteHost([hostile.Address], Log.Silent));
        provider.Person = "ann";
        Assert.Equal(CloudStatus.Refused, desk.Await(desk.Cloud.SignIn("GOOGLE")).Status);
        Assert.Contains($"localhost:{hostile.Address.Port}", Assert.Single(server.Refusals));
    }

    [Fact]
    public void A_hostile_provider_cannot_steal_the_answer_of_an_honest_one()
    {
        using var hostile = new FalseProvider(provider.Issuer);
        var named = new Provider("GOOGLE", hostile.Issuer, OpenIdProvider.ClientId);
        using var foreign = new TestServer(new() { Providers = [named] }, new MemoryStore());
        using var desk = Device(foreign.Host);
        provider.Person = "ann";
        Assert.False(desk.Await(desk.Cloud.SignIn("GOOGLE")).IsThere);
        Assert.Contains("/authorize", hostile.RequestedPaths);
        // A deceived game would send the honest provider's answer to this path.
        Assert.DoesNotContain("/token", hostile.RequestedPaths);
    }

    [Fact]
    public void Deleting_the_players_data_signs_out_every_device_and_keeps_the_id_for_a_new_start()
    {
        var save = $"{Collections.Saves}/1";
        var phoneKeys = new Keyring();
        var informed = new List<string>();
        using Visitor desk = Device(), laptop = Device(), tablet = Device();
        using (var phone = Device(phoneKeys)) Assert.True(SignIn(phone, "GOOGLE", "ann") is { PlayerId: "1", DeletedAt: 0 });
        SignIn(desk, "GOOGLE", "ann");
        SignIn(laptop, "GOOGLE", "ann");
        laptop.Cloud.PlayerDeleted += () => informed.Add("laptop");
        desk.Cloud.PlayerDeleted += () => informed.Add("desk");
        SignIn(tablet, "GOOGLE", "ann");
        tablet.Cloud.PlayerDeleted += () => informed.Add("tablet");

        Assert.Equal(CloudStatus.Done, desk.Await(desk.Cloud.DeletePlayer(Write.Set(save, new() { ["Level"] = 1 }))));
        desk.Cloud.SignOut(forgetsPlayer: true);
        Assert.Equal(CloudStatus.Refused, laptop.Try(Write.Set(save, new() { ["Level"] = 50 })));
        Assert.Equal(CloudStatus.Refused, tablet.Await(tablet.Cloud.DeletePlayer(Write.Set(save, new() { ["Level"] = 70 }))));
        using var restartedPhone = Device(phoneKeys);
        restartedPhone.Cloud.PlayerDeleted += () => informed.Add("phone");
        restartedPhone.WaitUntil(() => restartedPhone.Cloud.PlayerId is null);

        Assert.Equal(["laptop", "tablet", "phone"], informed);
        Assert.Null(laptop.Cloud.PlayerId);
        Assert.True(SignIn(desk, "GOOGLE", "ann") is { PlayerId: "1", IsNew: false, DeletedAt: > 0 });
        Assert.Equal(1, desk.Read(save)!.Int("Level"));
        desk.Set(save, new() { ["Level"] = 2 });
    }

    [Fact]
    public void A_local_accounts_key_file_is_readable_only_by_its_user_and_never_stored_by_the_host()
    {
        using TempFolder hostFolder = new(), homeFolder = new(), awayFolder = new();
        using DataFolder home = new(homeFolder.Path, Log.Silent), away = new(awayFolder.Path, Log.Silent);
        using (var host = LocalHost.In(hostFolder.Path, Log.Silent))
        {
            using (var ann = new Visitor(host, keyring: new(home)))
            {
                Assert.Equal("1", ann.SignIn(Account.Device).PlayerId);
                Assert.True(ann.SignIn(Account.Local) is { PlayerId: "1", IsNew: false });
            }
            using (var again = new Visitor(host, keyring: new(home))) Assert.Equal("1", again.Id);
            File.Copy(homeFolder.PathOf("account.key"), awayFolder.PathOf("account.key"));
            using (var elsewhere = new Visitor(host, keyring: new(away))) Assert.Equal("1", elsewhere.SignIn(Account.Local).PlayerId);
        }

        var stored = File.ReadAllText(hostFolder.PathOf("documents.db"));
        var kept = File.ReadAllText(homeFolder.PathOf("account.key")) + " " + File.ReadAllText(homeFolder.PathOf("sessions.json"));
        var secrets = System.Text.RegularExpressions.Regex.Matches(kept, "[0-9a-f]{64}");
        // The account's key, the device's secret and the session.
        Assert.Equal(3, secrets.Count);
        Assert.All(secrets, secret => Assert.DoesNotContain(secret.Value, stored));
        if (!OperatingSystem.IsWindows())
        {
            Assert.Equal(UnixFileMode.UserRead | UnixFileMode.UserWrite, File.GetUnixFileMode(homeFolder.PathOf("account.key")));
        }
    }

    [Fact]
    public void A_device_knows_where_its_first_account_was_even_if_that_was_deleted()
    {
        using var folder = new TempFolder();
        using var data = new DataFolder(folder.Path, Log.Silent);
        Assert.Null(new Keyring(data).FirstHost);
        foreach (var name in new[] { "first", "second" })
        {
            using var host = new LocalHost { Name = name };
            using var player = new Visitor(host, keyring: new(data));
            player.SignIn(Account.Local);
            if (name == "first") player.Cloud.SignOut(forgetsPlayer: true);
        }
        Assert.Equal("first", new Keyring(data).FirstHost);
    }

    [Fact]
    public void A_player_stays_signed_in_at_each_folder_of_shared_documents()
    {
        using TempFolder folder = new(), documents = new();
        using var data = new DataFolder(folder.Path, Log.Silent);
        string old = documents.PathOf("old"), moved = documents.PathOf("moved"), other = documents.PathOf("other");
        // In earlier versions, all folders had the name of this user's own documents.
        using (var host = LocalHost.In(old, Log.Silent))
        {
            using (var stranger = new Visitor(host)) stranger.SignIn();
            using var player = new Visitor(host, keyring: new(data));
            Assert.Equal("2", player.SignIn().PlayerId);
        }
        using var ownDocuments = LocalHost.In(documents.PathOf("own"), Log.Silent);
        using (var player = new Visitor(ownDocuments, keyring: new(data))) player.SignIn();

        Assert.Equal((null, "2"), Open(old));
        Assert.Equal((null, "1"), Open(other));
        Directory.Move(old, moved);
        Assert.Equal(("2", "2"), Open(moved));
        Assert.Equal(("1", "1"), Open(other));
        // The place of a folder that was moved gets new documents, and an empty file of a name is replaced.
        Assert.Equal((null, "1"), Open(old));
        File.WriteAllText(Path.Combine(old, "documents.id"), "");
        Assert.Equal((null, "1"), Open(old));
        Assert.Equal(("1", "1"), Open(old));
        using var back = new Visitor(ownDocuments, keyring: new(data));
        Assert.Null(back.Read("Users/1"));
        Assert.Equal("1", back.Id);

        (string? Before, string After) Open(string path)
        {
            using var host = LocalHost.InNamedFolder(path, Log.Silent);
            using var player = new Visitor(host, keyring: new(data));
            // After the first answer, the game knows whether the folder still accepts the session.
            Assert.Null(player.Read("Users/1"));
            return (player.Cloud.PlayerId, player.SignIn().PlayerId);
        }
    }

    private string LastPage => page!.GetAwaiter().GetResult();

    private Visitor Device(Keyring? keys = null) => Device(server.Host, keys);

    private Visitor Device(ICloudHost host, Keyring? keys = null) =>
        new(host, keyring: keys) { Cloud = { OpenBrowser = start => page = browser.GetStringAsync(start) } };

    private Account SignIn(Visitor device, string platform, string person)
    {
        provider.Person = person;
        return device.SignIn(platform);
    }

    private string TokenFor(string device, Action<SecurityTokenDescriptor> change)
    {
        var now = TimeProvider.System.GetUtcNow().UtcDateTime;
        var token = new SecurityTokenDescriptor
        {
            Issuer = $"{provider.Issuer}/",
            Audience = OpenIdProvider.ClientId,
            NotBefore = now.AddHours(-1),
            Expires = now.AddHours(1),
            SigningCredentials = provider.Signature,
            Claims = new Dictionary<string, object> { ["sub"] = "eve", ["nonce"] = Secrets.NonceFor(server.Host.Name, device) },
        };
        change(token);
        return new JsonWebTokenHandler().CreateToken(token);
    }

    /// <summary>A host under another name.</summary>
    private sealed record Named(ICloudHost Host, string Name, string? FormerName = null) : ICloudHost
    {
        public bool IsRemote => false;

        public ICloudConnection Connect(Call.Hello hello, ICloudEvents watcher) => Host.Connect(hello, watcher);

        public Task<Answer<byte[]>> Fetch(string name) => Host.Fetch(name);
    }
}
