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

    public SignInTests() => server = new(new() { Providers = [provider.For("GOOGLE"), provider.For("APPLE")] }, new MemoryStore());

    public void Dispose()
    {
        server.Dispose();
        browser.Dispose();
        provider.Dispose();
    }

    [Fact]
    public void Accounts_of_two_platforms_share_an_id_and_a_second_of_the_same_platform_gets_its_own()
    {
        using Visitor desk = Device(), laptop = Device(), staff = new(server.Host, TestCloud.StaffKey);
        Assert.Equal(["GOOGLE", "APPLE"], desk.Await(desk.Cloud.Platforms()).Value);
        Assert.Equal(CloudStatus.Refused, desk.Await(desk.Cloud.SignIn(Account.Local)).Status);

        Assert.True(
            SignIn(desk, "GOOGLE", "ann") is { PlayerId: "1", IsNew: true, HasMoved: false, Email: "ann@example.org", Name: "ann" });
        desk.Set($"{Collections.Saves}/1", new() { ["CoinsStorage"] = 7 });
        desk.Cloud.SignOut();
        Assert.Equal(CloudStatus.Refused, desk.Await(desk.Cloud.Read($"{Collections.Saves}/1")).Status);
        Assert.True(SignIn(desk, "APPLE", "ann") is { PlayerId: "1", IsNew: false, HasMoved: false });
        Assert.True(SignIn(desk, "GOOGLE", "bob") is { PlayerId: "2", IsNew: true, HasMoved: true });
        Assert.Equal("""{"GOOGLE":["ann@example.org"],"APPLE":["id-ann"]}""", staff.Read($"{Collections.Bindings}/1")!.Body.ToString());

        desk.Cloud.SignOut(forgetsPlayer: true);
        Assert.True(SignIn(desk, "APPLE", "cid") is { PlayerId: "3", HasMoved: false });
        Assert.True(SignIn(laptop, "APPLE", "ann") is { PlayerId: "1", HasMoved: false });
        Assert.Equal(7, laptop.Read($"{Collections.Saves}/1")!.Int("CoinsStorage"));
    }

    [Fact]
    public void A_player_who_says_no_or_gives_up_on_the_browser_is_not_signed_in()
    {
        using var desk = Device();
        provider.Person = null;
        Assert.Equal(CloudStatus.Failed, desk.Await(desk.Cloud.SignIn("GOOGLE")).Status);
        desk.Cloud.OpenBrowser = _ => desk.Clocks.Mailbox.Post(desk.Cloud.CancelSignIn);
        Assert.Equal(CloudStatus.Failed, desk.Await(desk.Cloud.SignIn("GOOGLE")).Status);
        Assert.Null(desk.Cloud.PlayerId);
    }

    [Fact]
    public async Task Forged_expired_foreign_and_stolen_tokens_are_refused_and_naming_a_player_does_not_join_him()
    {
        var (device, now) = (Secrets.New(), TimeProvider.System.GetUtcNow().UtcDateTime);
        using var link = server.Host.Connect(new(), new Deaf());
        Action<SecurityTokenDescriptor>[] faults =
        [
            token => token.SigningCredentials = OpenIdProvider.NewSignature(),
            token => token.SigningCredentials = null,
            token => token.Expires = now.AddMinutes(-5),
            token => token.Audience = "another-game",
            token => token.Issuer = "https://example.org/",
            token => token.Claims["nonce"] = Secrets.Hash("another device"),
        ];
        foreach (var fault in faults)
        {
            Assert.Equal(CloudStatus.Refused, (await link.Send(new Call.SignIn("GOOGLE", Token(fault), device))).Status);
        }

        using var desk = Device();
        Assert.Equal("1", SignIn(desk, "APPLE", "ann").PlayerId);
        var eve = await link.Send(new Call.SignIn("GOOGLE", Token(_ => { }), device, LastPlayer: "1"));
        Assert.Equal("2", eve.Account!.PlayerId);

        using var signedIn = server.Host.Connect(new(eve.Session), new Deaf());
        Assert.Equal(CloudStatus.Missing, (await signedIn.Send(new Call.Find(Query.One($"{Collections.Saves}/2")))).Status);
        await signedIn.Send(new Call.SignOut());
        using var later = server.Host.Connect(new(eve.Session), new Deaf());
        Assert.Equal(CloudStatus.Refused, (await later.Send(new Call.Find(Query.One($"{Collections.Saves}/2")))).Status);

        string Token(Action<SecurityTokenDescriptor> change)
        {
            var token = new SecurityTokenDescriptor
            {
                Issuer = $"{provider.Issuer}/",
                Audience = OpenIdProvider.ClientId,
                NotBefore = now.AddHours(-1),
                Expires = now.AddHours(1),
                SigningCredentials = provider.Signature,
                Claims = new Dictionary<string, object> { ["sub"] = "eve", ["nonce"] = Secrets.Hash(device) },
            };
            change(token);
            return new JsonWebTokenHandler().CreateToken(token);
        }
    }

    [Fact]
    public void A_local_account_is_its_key_file_which_only_its_user_can_read_and_the_host_never_stores()
    {
        using TempFolder shared = new(), first = new(), second = new();
        using DataFolder home = new(first.Path, Log.Silent), away = new(second.Path, Log.Silent);
        using (var keeper = Keeper.In(shared.Path, Log.Silent))
        {
            using (var ann = new Visitor(keeper, keyring: new(home)))
            {
                Assert.Equal("1", ann.SignIn(Account.Device).PlayerId);
                Assert.True(ann.SignIn() is { PlayerId: "1", IsNew: false });
            }
            using (var again = new Visitor(keeper, keyring: new(home))) Assert.Equal("1", again.Id);
            File.Copy(first.PathOf("account.key"), second.PathOf("account.key"));
            using (var elsewhere = new Visitor(keeper, keyring: new(away))) Assert.Equal("1", elsewhere.SignIn().PlayerId);
        }

        var stored = File.ReadAllText(shared.PathOf("documents.db"));
        var kept = File.ReadAllText(first.PathOf("account.key")) + " " + File.ReadAllText(first.PathOf("sessions.json"));
        var secrets = System.Text.RegularExpressions.Regex.Matches(kept, "(?<!\"account here\":\")[0-9a-f]{64}");
        Assert.Equal(3, secrets.Count);
        Assert.All(secrets, secret => Assert.DoesNotContain(secret.Value, stored));
        if (!OperatingSystem.IsWindows())
        {
            Assert.Equal(UnixFileMode.UserRead | UnixFileMode.UserWrite, File.GetUnixFileMode(first.PathOf("account.key")));
        }
    }

    private Visitor Device() => new(server.Host) { Cloud = { OpenBrowser = page => browser.GetAsync(page) } };

    private Account SignIn(Visitor device, string platform, string person)
    {
        provider.Person = person;
        return device.SignIn(platform);
    }
}
