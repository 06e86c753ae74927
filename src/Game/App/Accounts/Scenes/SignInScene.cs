using Dornapel.Game.UI;
using Dornapel.Platform.Online;

namespace Dornapel.Game.App.Scenes;

/// <summary>As on a server with both providers.</summary>
public sealed class SignInScene : ShellScene
{
    private readonly ServerWithProviders server = new();

    protected override GameOptions Told(GameOptions usual) => base.Told(usual) with { CloudHost = server };

    protected override void Build()
    {
        App.Plug(new AccountFeature());
        App.Doors.Open(Door.SignIn);
        // No press in a small scene may lead to a browser.
        Input.Touched += _ => server.IsInReach = false;

        Step("close it", () => Press("Close"));
        Expect("nobody is signed in", () => Ui.Panels is [] && !Game.GameUtilities.IsLoggedIn);
    }

    /// <summary>Names its providers while it is in reach, and does nothing else.</summary>
    private sealed class ServerWithProviders : ICloudHost, ICloudLink
    {
        public string Name => "bakery.example";

        public bool IsRemote => true;

        public bool IsInReach { get; set; } = true;

        public ICloudLink Connect(Call.Hello hello, ILinkWatcher watcher) => this;

        public Task<Answer<byte[]>> Fetch(string name) => Task.FromResult(new Answer<byte[]>(CloudStatus.Missing));

        public Task<Reply> Send(Call call)
        {
            if (call is not Call.About || !IsInReach) return Task.FromResult(new Reply(CloudStatus.Offline));
            Provider[] providers = [new(CommonSigninManager.Google, "", ""), new(CommonSigninManager.Apple, "", "")];
            return Task.FromResult(new Reply(CloudStatus.Done) { Providers = providers });
        }

        public void Dispose()
        {
        }
    }
}
