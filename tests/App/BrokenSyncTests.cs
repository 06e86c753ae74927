/*
 * Drives two games that sign in to one account on the same cloud, where the second reaches it
 * through a host that fails after a set number of calls. The first game stores its save, then the
 * second syncs or switches saves until the break and is killed. Once the host is mended, both must
 * agree on the higher progress, or both saves must still be on offer. Sync and ExpectBothSaves do
 * the signing in, and BreakingHost keeps the count that decides which call is lost.
 */
using Dornapel.Game;
using Dornapel.Game.App;
using Dornapel.Game.PlayerData;
using Dornapel.Platform.Online;
using Dornapel.Tests.Server;

namespace Dornapel.Tests.App;

/// <summary>Two data folders share an account, and the connection to the cloud breaks at each step of signing in and syncing.</summary>
public sealed class BrokenSyncTests
{
    /// <summary>
    /// The loops stop below this number, so the break falls on one of the first five calls. If
    /// syncing comes to need more calls, raise it, or the later steps go untested.
    /// </summary>
    private const int MaxCallsBeforeBreak = 5;
    private const string SwitchSaves = "press Set aside";

    /// <summary>Either the call or its answer is lost, and the game is killed right after.</summary>
    [Theory]
    [InlineData(30, 12)]
    [InlineData(12, 30)]
    public void Wherever_the_connection_breaks_both_folders_end_with_the_higher_progress(int firstLevel, int secondLevel)
    {
        for (var callsBeforeBreak = 0; callsBeforeBreak < MaxCallsBeforeBreak; callsBeforeBreak++)
        {
            foreach (var isOnlyAnswerLost in (bool[])[false, true])
            {
                // Each combination gets a fresh cloud, so that no save from an earlier round can
                // affect the result.
                var cloud = new TestCloud();
                var breaking = new BreakingHost(cloud, callsBeforeBreak, isOnlyAnswerLost);
                using var first = Device(cloud, firstLevel);
                using var second = Device(breaking, secondLevel);
                SyncThroughBreak(first, second, breaking);
            }
        }
    }

    [Theory]
    [InlineData(0)]
    [InlineData(1)]
    [InlineData(2)]
    public void Wherever_a_real_server_is_stopped_both_folders_end_with_the_higher_progress(int callsBeforeBreak)
    {
        using var server = new TestServer();
        var host = server.Host;
        // OnBreak runs only when the call reaches the host, so isOnlyAnswerLost has to be true for
        // the server to stop.
        var breaking = new BreakingHost(host, callsBeforeBreak, isOnlyAnswerLost: true) { OnBreak = server.Stop };
        using var first = Device(host, 12);
        using var second = Device(breaking, 30);
        SyncThroughBreak(first, second, breaking, restartServer: server.Start);
    }

    private static void SyncThroughBreak(DrivenGame first, DrivenGame second, BreakingHost breaking, Action? restartServer = null)
    {
        // Read before any syncing, because a sync can replace a game's level.
        int[] startLevels = [first.Level, second.Level];
        var higherLevel = startLevels.Max();
        Sync(first, higherLevel).Quit();

        Sync(second, higherLevel).Kill();
        // Must come before Mend, which resets IsBroken. If the sync ended before the break, the
        // server was not stopped and needs no restart.
        if (breaking.IsBroken) restartServer?.Invoke();
        breaking.Mend();

        // The interrupted game goes first and has to recover by itself, then the other must arrive
        // at the same save. Coins and rooms are checked too, so a mix of the two saves would fail.
        foreach (var game in (DrivenGame[])[second, first])
        {
            // After Quit, the next call starts the game again.
            Sync(game, higherLevel).Quit().Expect(look => look.Level == higherLevel && look.Coins == higherLevel * 100);
            Assert.Equal($"rooms of {higherLevel}", game.Game.SPrefs.GetString(DBKeys.DecorationSaveData));
            game.Quit();
        }

        ExpectBothSaves(second, startLevels);
    }

    [Theory]
    [InlineData(30, 12)]
    [InlineData(12, 30)]
    public void Wherever_the_connection_breaks_during_a_switch_of_saves_both_are_kept(int levelAside, int levelPlayed)
    {
        for (var callsBeforeBreak = 0; callsBeforeBreak < MaxCallsBeforeBreak; callsBeforeBreak++)
        {
            foreach (var isOnlyAnswerLost in (bool[])[false, true])
            {
                var cloud = new TestCloud();
                // The count starts out of reach, so that the first syncs succeed. BreakAfter then
                // starts it just before the switch.
                var breaking = new BreakingHost(cloud, callsBeforeBreak: int.MaxValue, isOnlyAnswerLost);
                using var first = Device(cloud, levelAside);
                using var second = Device(breaking, levelPlayed);
                Sync(first, levelAside).Quit();
                Sync(second, levelPlayed);
                ExpectBothSaves(second, levelAside, levelPlayed);

                breaking.BreakAfter(callsBeforeBreak);
                // The panel with both saves is still open from ExpectBothSaves, and the button is
                // pressed there.
                second.Drive($"{SwitchSaves}; wait 3").Kill();
                breaking.Mend();

                ExpectBothSaves(second, levelAside, levelPlayed);
                // A second switch, now over a working connection, must go through and still keep
                // both.
                ExpectBothSaves(second.Drive($"{SwitchSaves}; wait 1; press OK; wait 5"), levelAside, levelPlayed);
            }
        }
    }

    /// <summary>The save that was not chosen is kept, and offered at the next sign-in.</summary>
    private static void ExpectBothSaves(DrivenGame game, params int[] levels)
    {
        var isAsked = SignInAgain();
        if (!isAsked)
        {
            // The answer to an earlier choice was lost, so this sign-in has only loaded the chosen save. The next one asks.
            game.Drive("press OK; wait 5");
            Assert.True(SignInAgain());
        }
        game.Drive("wait 1").Expect(look => levels.All(level => look.Texts.Contains($"Level {level}")));

        // Returns whether the game asks which save to keep.
        bool SignInAgain()
        {
            var signin = game.App.Find<AccountFeature>()!.Signin;
            var leaving = signin.SignOut();
            game.WaitUntil(() => leaving.IsCompleted);
            var coming = signin.SignIn(Account.Local);
            // Signing in either completes or stays pending while the TwoGames panel is on top.
            // Pending therefore means that the game asks, and the panel is left open for the
            // caller.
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
        // For level 30, a game at 12 takes the account's save and a game at 30 keeps its own.
        if (!syncing.IsCompleted) game.Drive($"press {(game.Look.Level == level ? "This device" : "Your account")}");
        return game.WaitUntil(() => syncing.IsCompleted);
    }

    /// <summary>
    /// Coins and rooms are derived from the level, which lets a test tell whose save it sees. The
    /// shared AccountKey makes both folders one account, and the fixed time avoids a real time
    /// server.
    /// </summary>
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
    private sealed class BreakingHost(ICloudHost host, int callsBeforeBreak, bool isOnlyAnswerLost) : ICloudHost
    {
        public string Name => host.Name;

        public bool IsRemote => host.IsRemote;

        /// <summary>
        /// At 0 the connection still works, and the next call is the one that breaks.
        /// </summary>
        public bool IsBroken => callsLeft < 0;

        /// <summary>Called when the host has received the call whose answer is lost.</summary>
        public Action? OnBreak { get; init; }

        private int callsLeft = callsBeforeBreak;

        public void BreakAfter(int calls) => callsLeft = calls;

        public void Mend() => callsLeft = int.MaxValue;

        /// <summary>
        /// All connections share this host's count, so connecting again does not end the break.
        /// </summary>
        public ICloudConnection Connect(Call.Hello hello, ICloudEvents watcher) => new Connection(this, host.Connect(hello, watcher));

        /// <summary>
        /// Fetches are not counted and succeed even during the break.
        /// </summary>
        public Task<Answer<byte[]>> Fetch(string name) => host.Fetch(name);

        private async Task<Reply> Send(ICloudConnection connection, Call call)
        {
            // With callsBeforeBreak at 2, the first two calls leave 1 and 0 and pass. The third
            // leaves -1 and breaks, and later ones go below that and do not reach the host.
            callsLeft--;
            if (callsLeft >= 0) return await connection.Send(call);
            var isFirstFailure = callsLeft == -1;
            var reachesHost = isFirstFailure && isOnlyAnswerLost;
            if (!reachesHost) return new(CloudStatus.Offline);
            // The host carries out the call, but its reply is dropped.
            await connection.Send(call);
            // Awaited, so that a server being stopped is down before the caller learns of the
            // failure.
            await Task.Run(() => OnBreak?.Invoke());
            // A commit may have been stored although no answer came, so its outcome is reported as
            // unknown rather than offline.
            return new(call is Call.Commit ? CloudStatus.Unknown : CloudStatus.Offline);
        }

        private sealed class Connection(BreakingHost breaking, ICloudConnection inner) : ICloudConnection
        {
            public Task<Reply> Send(Call call) => breaking.Send(inner, call);

            public void Dispose() => inner.Dispose();
        }
    }
}
