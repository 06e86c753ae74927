using Dornapel.Game;
using Dornapel.Game.App;
using Dornapel.Game.PlayerData;
using Dornapel.Platform.Online;
using Dornapel.Tests.Server;

namespace Dornapel.Tests.App;

/// <summary>Two data folders share an account, and the connection to the cloud breaks at each step of signing in and syncing.</summary>
public sealed class BrokenSyncTests
{
    private const int Calls = 5;

    /// <summary>Either the call or its answer is lost, and the game is killed right after.</summary>
    [Theory]
    [InlineData(30, 12)]
    [InlineData(12, 30)]
    public void Wherever_the_connection_breaks_both_folders_end_with_the_higher_progress(int firstLevel, int secondLevel)
    {
        for (var step = 0; step < 2 * Calls; step++)
        {
            var cloud = new TestCloud();
            var line = new Breaking(cloud, step / 2, arrives: step % 2 == 1);
            using var first = Device(cloud, firstLevel);
            using var second = Device(line, secondLevel);
            MeetAfterBreak(first, second, line, mend: () => { });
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
        var line = new Breaking(host, call, arrives: true) { Breaks = server.Stop };
        using var first = Device(host, 12);
        using var second = Device(line, 30);
        MeetAfterBreak(first, second, line, server.Start);
    }

    private static void MeetAfterBreak(DrivenGame first, DrivenGame second, Breaking line, Action mend)
    {
        var best = Math.Max(first.Level, second.Level);
        Meet(first, best).Quit();

        Meet(second, best).Kill();
        if (line.IsBroken) mend();
        line.Mend();

        foreach (var game in (DrivenGame[])[second, first])
        {
            Meet(game, best).Quit().Expect(look => look.Level == best && look.Coins == best * 100);
            Assert.Equal($"rooms of {best}", game.Game.SPrefs.GetString(DBKeys.DecorationSaveData));
            game.Quit();
        }

        ExpectBoth(second, first.Level, second.Level);
    }

    [Theory]
    [InlineData(30, 12)]
    [InlineData(12, 30)]
    public void Wherever_the_connection_breaks_during_a_switch_of_saves_both_are_kept(int aside, int playing)
    {
        for (var step = 0; step < 2 * Calls; step++)
        {
            var cloud = new TestCloud();
            var line = new Breaking(cloud, int.MaxValue, arrives: step % 2 == 1);
            using var first = Device(cloud, aside);
            using var second = Device(line, playing);
            Meet(first, aside).Quit();
            Meet(second, playing);
            ExpectBoth(second, aside, playing);

            line.Mend(step / 2);
            second.Drive("press Set aside; wait 3").Kill();
            line.Mend();

            ExpectBoth(second, aside, playing);
            ExpectBoth(second.Drive("press Set aside; wait 1; press OK; wait 5"), aside, playing);
        }
    }

    /// <summary>The save that was not chosen is kept, and offered at the next sign-in.</summary>
    private static void ExpectBoth(DrivenGame game, params int[] levels)
    {
        // If the choice has arrived and only the answer was lost, the chosen save comes first.
        if (!IsAsked()) game.Drive("press OK; wait 5");
        Assert.True(game.App.Ui.Panels is [.., TwoGames] || IsAsked());
        game.Drive("wait 1").Expect(look => levels.All(level => look.Texts.Contains($"Level {level}")));

        bool IsAsked()
        {
            var signin = game.App.Find<AccountFeature>()!.Signin;
            var leaving = signin.SignOut();
            game.WaitUntil(() => leaving.IsCompleted);
            var coming = signin.SignIn(Account.Local);
            game.WaitUntil(() => coming.IsCompleted || game.App.Ui.Panels is [.., TwoGames]);
            return !coming.IsCompleted;
        }
    }

    private static DrivenGame Meet(DrivenGame game, int best)
    {
        var signin = game.App.Find<AccountFeature>()!.Signin;
        var meeting = game.Game.GameUtilities.IsLoggedIn ? signin.Datasync() : signin.SignIn(Account.Local);
        game.WaitUntil(() => meeting.IsCompleted || game.App.Ui.Panels is [.., TwoGames]);
        if (!meeting.IsCompleted) game.Drive($"press {(game.Look.Level == best ? "This device" : "Your account")}");
        return game.WaitUntil(() => meeting.IsCompleted);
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
    private sealed class Breaking(ICloudHost host, int calls, bool arrives) : ICloudHost
    {
        public string Name => host.Name;

        public bool IsRemote => host.IsRemote;

        public bool IsBroken => left < 0;

        public Action? Breaks { get; init; }

        private int left = calls;

        public void Mend(int calls = int.MaxValue) => left = calls;

        public ICloudConnection Connect(Call.Hello hello, ICloudEvents watcher) => new Link(this, host.Connect(hello, watcher));

        public Task<Answer<byte[]>> Fetch(string name) => host.Fetch(name);

        private async Task<Reply> Send(ICloudConnection link, Call call)
        {
            if (--left >= 0) return await link.Send(call);
            if (left < -1 || !arrives) return new(CloudStatus.Offline);
            await link.Send(call);
            await Task.Run(() => Breaks?.Invoke());
            return new(call is Call.Commit ? CloudStatus.Unknown : CloudStatus.Offline);
        }

        private sealed class Link(Breaking line, ICloudConnection link) : ICloudConnection
        {
            public Task<Reply> Send(Call call) => line.Send(link, call);

            public void Dispose() => link.Dispose();
        }
    }
}
