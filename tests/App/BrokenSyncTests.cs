using Dornapel.Game;
using Dornapel.Game.App;
using Dornapel.Game.PlayerData;
using Dornapel.Platform.Online;
using Dornapel.Tests.Server;

namespace Dornapel.Tests.App;

/// <summary>Two data folders share an account, and the connection to the cloud breaks at each step of signing in and syncing.</summary>
public sealed class BrokenSyncTests
{
    private const int MaxCallsBeforeBreak = 5;

    /// <summary>Either the call or its answer is lost, and the game is killed right after.</summary>
    [Theory]
    [InlineData(30, 12)]
    [InlineData(12, 30)]
    public void Wherever_the_connection_breaks_both_folders_end_with_the_higher_progress(int firstLevel, int secondLevel)
    {
        for (var calls = 0; calls < MaxCallsBeforeBreak; calls++)
        {
            foreach (var arrives in (bool[])[false, true])
            {
                var cloud = new TestCloud();
                var breaking = new BreakingHost(cloud, calls, arrives);
                using var first = Device(cloud, firstLevel);
                using var second = Device(breaking, secondLevel);
                SyncAfterBreak(first, second, breaking);
            }
        }
    }

    [Theory]
    [InlineData(0)]
    [InlineData(1)]
    [InlineData(2)]
    public void Wherever_a_real_server_is_stopped_both_folders_end_with_the_higher_progress(int call)
    {
        using var server = new TestServer();
        var host = server.Host;
        var breaking = new BreakingHost(host, call, arrives: true) { Breaking = server.Stop };
        using var first = Device(host, 12);
        using var second = Device(breaking, 30);
        SyncAfterBreak(first, second, breaking, restartServer: server.Start);
    }

    private static void SyncAfterBreak(DrivenGame first, DrivenGame second, BreakingHost breaking, Action? restartServer = null)
    {
        var higherLevel = Math.Max(first.Level, second.Level);
        Sync(first, higherLevel).Quit();

        Sync(second, higherLevel).Kill();
        if (breaking.IsBroken) restartServer?.Invoke();
        breaking.Mend();

        foreach (var game in (DrivenGame[])[second, first])
        {
            Sync(game, higherLevel).Quit().Expect(look => look.Level == higherLevel && look.Coins == higherLevel * 100);
            Assert.Equal($"rooms of {higherLevel}", game.Game.SPrefs.GetString(DBKeys.DecorationSaveData));
            game.Quit();
        }

        ExpectBoth(second, first.Level, second.Level);
    }

    [Theory]
    [InlineData(30, 12)]
    [InlineData(12, 30)]
    public void Wherever_the_connection_breaks_during_a_switch_of_saves_both_are_kept(int levelAside, int levelPlayed)
    {
        for (var calls = 0; calls < MaxCallsBeforeBreak; calls++)
        {
            foreach (var arrives in (bool[])[false, true])
            {
                var cloud = new TestCloud();
                var breaking = new BreakingHost(cloud, calls: int.MaxValue, arrives);
                using var first = Device(cloud, levelAside);
                using var second = Device(breaking, levelPlayed);
                Sync(first, levelAside).Quit();
                Sync(second, levelPlayed);
                ExpectBoth(second, levelAside, levelPlayed);

                breaking.Mend(calls);
                second.Drive("press Set aside; wait 3").Kill();
                breaking.Mend();

                ExpectBoth(second, levelAside, levelPlayed);
                ExpectBoth(second.Drive("press Set aside; wait 1; press OK; wait 5"), levelAside, levelPlayed);
            }
        }
    }

    /// <summary>The save that was not chosen is kept, and offered at the next sign-in.</summary>
    private static void ExpectBoth(DrivenGame game, params int[] levels)
    {
        // If the choice has arrived and only the answer was lost, the chosen save comes first.
        if (!IsAskedAfterNewSignIn()) game.Drive("press OK; wait 5");
        Assert.True(game.App.Ui.Panels is [.., TwoGames] || IsAskedAfterNewSignIn());
        game.Drive("wait 1").Expect(look => levels.All(level => look.Texts.Contains($"Level {level}")));

        bool IsAskedAfterNewSignIn()
        {
            var signin = game.App.Find<AccountFeature>()!.Signin;
            var leaving = signin.SignOut();
            game.WaitUntil(() => leaving.IsCompleted);
            var coming = signin.SignIn(Account.Local);
            game.WaitUntil(() => coming.IsCompleted || game.App.Ui.Panels is [.., TwoGames]);
            return !coming.IsCompleted;
        }
    }

    /// <summary>Signs in if necessary, syncs, and chooses the save with this level if asked.</summary>
    private static DrivenGame Sync(DrivenGame game, int level)
    {
        var signin = game.App.Find<AccountFeature>()!.Signin;
        var syncing = game.Game.GameUtilities.IsLoggedIn ? signin.Datasync() : signin.SignIn(Account.Local);
        game.WaitUntil(() => syncing.IsCompleted || game.App.Ui.Panels is [.., TwoGames]);
        if (!syncing.IsCompleted) game.Drive($"press {(game.Look.Level == level ? "This device" : "Your account")}");
        return game.WaitUntil(() => syncing.IsCompleted);
    }

    private static DrivenGame Device(ICloudHost host, int level) => new()
    {
        Level = level,
        CloudHost = host,
        Features = () => [new AccountFeature()],
        Options = options => options with { AccountKey = "the same", TimeServer = () => Task.FromResult(GameOptions.FirstDayOfTests) },
        Player = root =>
        {
            root.SPrefs.SetInt(DBKeys.CoinsStorage, level * 100);
            root.SPrefs.SetString(DBKeys.DecorationSaveData, $"rooms of {level}");
        },
    };

    /// <summary>Lets the given number of calls through, breaks at the next, and stays broken until it is mended.</summary>
    /// <param name="arrives">The call at which it breaks arrives, and only its answer is lost.</param>
    private sealed class BreakingHost(ICloudHost host, int calls, bool arrives) : ICloudHost
    {
        public string Name => host.Name;

        public bool IsRemote => host.IsRemote;

        public bool IsBroken => callsLeft < 0;

        /// <summary>Called when the connection breaks, after the last call has arrived.</summary>
        public Action? Breaking { get; init; }

        private int callsLeft = calls;

        public void Mend(int calls = int.MaxValue) => callsLeft = calls;

        public ICloudConnection Connect(Call.Hello hello, ICloudEvents watcher) => new Connection(this, host.Connect(hello, watcher));

        public Task<Answer<byte[]>> Fetch(string name) => host.Fetch(name);

        private async Task<Reply> Send(ICloudConnection connection, Call call)
        {
            callsLeft--;
            if (callsLeft >= 0) return await connection.Send(call);
            var breaksNow = callsLeft == -1;
            if (!breaksNow || !arrives) return new(CloudStatus.Offline);
            await connection.Send(call);
            await Task.Run(() => Breaking?.Invoke());
            return new(call is Call.Commit ? CloudStatus.Unknown : CloudStatus.Offline);
        }

        private sealed class Connection(BreakingHost breaking, ICloudConnection inner) : ICloudConnection
        {
            public Task<Reply> Send(Call call) => breaking.Send(inner, call);

            public void Dispose() => inner.Dispose();
        }
    }
}
