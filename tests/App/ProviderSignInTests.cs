using Dornapel.Game.PlayerData;
using Dornapel.Platform.Online;
using Dornapel.Platform.Outside;
using Dornapel.Tests.Server;

namespace Dornapel.Tests.App;

public sealed class ProviderSignInTests(OpenIdProvider provider) : IClassFixture<OpenIdProvider>
{
    [Fact]
    public void A_player_who_has_said_no_in_the_browser_can_try_again_and_then_bears_the_name_of_his_account()
    {
        using var server = new TestServer(new() { Providers = [provider.For("GOOGLE"), provider.For("APPLE")] }, new MemoryStore());
        using var browser = new Browser();
        using var game = new DrivenGame
        {
            Level = 9,
            CloudHost = server.Host,
            Options = options => options with { Outside = new() { Browser = browser } },
        };

        provider.Person = null;
        game.Drive("home; press Settings; press SignIn; press Sign In with Google; wait 1");
        Assert.False(game.Game.GameUtilities.IsLoggedIn);
        provider.Person = "ann";
        game.Drive("press Sign In with Google; press OK; wait 1");

        using var staff = new Visitor(server.Host, TestCloud.StaffKey);
        var record = staff.Read(DocumentPaths.GetLBUserData("1"))!;
        Assert.Equal(("ann", "ann@example.org", 9), (record.Text("DisplayName"), record.Text("EmailId"), record.Int("ReachLevel")));
        Assert.Equal("GoogleLogin", game.Game.SPrefs.GetString(TeamChatModuleCommonStringKeys.WihchLoginType));
    }

    private sealed class Browser : HttpClient, IBrowser
    {
        public bool Open(Uri page)
        {
            _ = GetAsync(page);
            return true;
        }
    }
}
