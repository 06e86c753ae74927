using Dornapel.Game.UI;
using Dornapel.Platform.Online;

namespace Dornapel.Game.App.Scenes;

/// <summary>Signing in on a server with two providers.</summary>
public sealed class SignInScene : ShellScene
{
    private readonly ServerWithProviders server = new();

    protected override GameOptions ChangeOptions(GameOptions usual) => base.ChangeOptions(usual) with { CloudHost = server };

    protected override void Build()
    {
        App.Plug(new AccountFeature());
        App.Doors.Open(Door.SignIn);
        // The server stops answering at the first press, so that a press on a provider doesn't open the browser.
        Input.Touched += _ => server.IsInReach = false;

        Step("close it", () => Press("Close"));
        Expect("nobody is signed in", () => Ui.Panels is [] && !Game.GameUtilities.IsLoggedIn);
    }

    /// <summary>A server that only says which providers it has, and only while it is in reach.</summary>
    private sealed class ServerWithProviders : ICloudHost, ICloudConnection
    {
        public string Name => "bakery.example";

        public bool IsRemote => true;

        public bool IsInReach { get; set; } = true;

        public ICloudConnection Connect(Call.Hello hello, ICloudEvents watcher) => this;

        public Task<Answer<byte[]>> Fetch(string name) => Task.FromResult(new Answer<byte[]>(CloudStatus.Missing));

        public Task<Reply> Send(Call call)
        {
            if (call is not Call.About || !IsInReach) return Task.FromResult(new Reply(CloudStatus.Offline));
            Provider[] providers =
            [
                new(CommonSigninManager.Google, Issuer: "", ClientId: ""),
                new(CommonSigninManager.Apple, Issuer: "", ClientId: ""),
            ];
            return Task.FromResult(new Reply(CloudStatus.Done) { Providers = providers });
        }

        public void Dispose()
        {
        }
    }
}
