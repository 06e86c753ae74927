using Dornapel.Game.UI;
using Dornapel.Platform.Online;

namespace Dornapel.Game.App.Scenes;

/// <summary>As on a server with both providers.</summary>
public sealed class SignInScene : ShellScene
{
    protected override GameOptions Told(GameOptions usual) => base.Told(usual) with { CloudHost = new ServerWithProviders() };

    protected override void Build()
    {
        App.Plug(new AccountFeature());
        App.Doors.Open(Door.SignIn);

        Step("close it", () => Press("Close"));
        Expect("nobody is signed in", () => Ui.Panels is [] && !Game.GameUtilities.IsLoggedIn);
    }

    /// <summary>Names its providers once and is then out of reach, so that no press leads to a browser.</summary>
    private sealed class ServerWithProviders : ICloudHost, ICloudLink
    {
        public string Name => "bakery.example";

        public bool IsRemote => true;

        private bool hasAnswered;

        public ICloudLink Connect(Call.Hello hello, ILinkWatcher watcher) => this;

        public Task<Answer<byte[]>> Fetch(string name) => Task.FromResult(new Answer<byte[]>(CloudStatus.Missing));

        public Task<Reply> Send(Call call)
        {
            if (call is not Call.About || hasAnswered) return Task.FromResult(new Reply(CloudStatus.Offline));
            hasAnswered = true;
            Provider[] providers = [new(CommonSigninManager.Google, "", ""), new(CommonSigninManager.Apple, "", "")];
            return Task.FromResult(new Reply(CloudStatus.Done) { Providers = providers });
        }

        public void Dispose()
        {
        }
    }
}
