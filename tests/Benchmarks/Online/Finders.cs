/*
 * Compares how fast a player's searches for teams and playmates are answered by a host over one
 * file, a test server over one file, and a test server over PostgreSQL if that can run here. For
 * each host, MeasureOn first lets a staff game store a generated crowd, then signs in a second
 * game, loads its users and teams, and hands the searches to Time. The order matters: the searches
 * need the stored crowd and the loaded social data. Await drives a game's mailbox and clock by
 * hand while a request is pending.
 */
using System.Diagnostics;
using Dornapel.Game;
using Dornapel.Game.PlayerData;
using Dornapel.Game.Social.Data;
using Dornapel.Platform.Logging;
using Dornapel.Platform.Online;
using Dornapel.Platform.Storage;
using Dornapel.Tests;
using Dornapel.Tests.Server;

namespace Dornapel.Benchmarks;

/// <summary>How long a player waits for a team or a playmate among 2,000 players in 400 teams, on each kind of host.</summary>
internal static class Finders
{
    private const int Rounds = 10;
    private const int Level = 30;

    public static void Measure(AssetFiles assets)
    {
        // The inner using ends first, so the host is disposed before the folder that holds its
        // file.
        using (var folder = new TempFolder())
        using (var keeper = LocalHost.In(folder.Path, Log.Silent)) MeasureOn("one file", keeper);
        using (var server = new TestServer()) MeasureOn("a server over one file", server.Host);
        // The first two results are already printed here, so a device without PostgreSQL only
        // misses the third.
        if (!LocalPostgres.IsPossible) return;
        using var postgres = new LocalPostgres();
        using (var server = new TestServer(new() { Database = postgres.NewDatabase() })) MeasureOn("a server over PostgreSQL", server.Host);

        void MeasureOn(string where, ICloudHost host)
        {
            using var staff = Enter(host, TestCloud.StaffKey);
            // This time covers both generating the players and storing them.
            var start = Stopwatch.GetTimestamp();
            var people = new TestPeople(new(staff, life: new())).Generate(isCrowd: true);
            var isStored = Await(staff, people.LoadUsersAndTeamsOnServer());
            if (!isStored) throw new InvalidOperationException("The players can't be stored.");
            Console.WriteLine($"In {where}: {people.AllUserList.Count} players and {people.AllTeamList.Count} teams are made in "
                + $"{Stopwatch.GetElapsedTime(start).TotalSeconds:0.0} s");

            // The player's game is separate from the staff's and has no staff key, so the searches
            // run with a player's rights. Being declared later, it is also disposed first.
            using var game = Enter(host);
            game.SPrefs.SetString(DBKeys.UserUniqueIDForDataSave, Await(game, game.Cloud.SignIn()).Value!.PlayerId);
            game.SPrefs.SetInt(DBKeys.Level, Level);
            game.GameUtilities.SetLogin();
            var social = new SocialData(game, life: new());
            var isLoaded = Await(game, social.APIHandler.LoadUserAndTeamsIfNotLoaded());
            if (!isLoaded) throw new InvalidOperationException("The players can't be loaded.");
            Time("a part of a team's name", async () => (await social.TeamManager.GetTeamsFromServerByTeamName("mgre"))?.Count);
            // The search for a name also finds ids.
            Time("a part of a team's id", async () => (await social.TeamManager.GetTeamsFromServerByTeamName("EAM31"))?.Count);
            Time("teams to join", async () => (await social.TeamManager.FindJoinableTeams(teamMinMemberCount: 0))?.Count);
            Time("the members of a random team", async () => (await social.AllTeams.GetRandomTeam(teamMinMemberCount: 5))?.Member);
            Time("a part of a player's name", async () => (await social.UserManager.GetUsersFromServerByName("uc"))?.Count);
            Time($"players close to level {Level}", async () =>
            {
                // The timed work is the loading; the next lines only read the result from memory.
                // They count the users whose level differs by at most 5, so with level 30 those
                // from 25 to 35 count and 36 doesn't.
                await social.AllUsersListener.LoadNearerUsers();
                return social.AllUsers.GetNearerUsers(Level, MaxUsers: 20, joinedUsers: [])!
                    .Count(id => Math.Abs(social.AllUsers.GetUserDetail(id)!.ReachLevel - Level) <= 5);
            });

            // A search that returns null is left out by Min and Max. If that happens in all
            // rounds, the numbers found are printed as blanks.
            void Time(string what, Func<Task<int?>> ask)
            {
                var times = new List<double>();
                var found = new List<int?>();
                for (var round = 0; round < Rounds; round++)
                {
                    var start = Stopwatch.GetTimestamp();
                    found.Add(Await(game, ask()));
                    times.Add(Stopwatch.GetElapsedTime(start).TotalMilliseconds);
                    // No player presses faster, and a server would slow down one who did.
                    Task.Delay(TimeSpan.FromMilliseconds(300), TimeProvider.System).Wait();
                }
                // With 10 rounds, index 5 is the sixth shortest time, the upper of the two middle
                // ones.
                times.Sort();
                Console.WriteLine($"  {what}: {found.Min()} to {found.Max()} found, "
                    + $"median time {times[Rounds / 2]:0.0} ms, longest {times[^1]:0.0} ms");
            }
        }

        GameRoot Enter(ICloudHost host, string? staffKey = null) => new(new()
        {
            CloudHost = host,
            StaffKey = staffKey,
            DeviceTime = () => TimeProvider.System.GetUtcNow().UtcDateTime,
            ReadData = file => assets.ReadIfThere($"data/{file}"),
        });

        // Waits without blocking, because this thread itself must settle the mailbox for the
        // game's work to go on. Each pass moves the game's clock by 0.001, however long it really
        // took, so the times printed come from Stopwatch instead. Result throws an
        // AggregateException if the task failed.
        static T Await<T>(GameRoot game, Task<T> task)
        {
            while (!task.IsCompleted)
            {
                game.Clocks.Mailbox.Settle();
                game.Clocks.Advance(0.001);
            }
            return task.Result;
        }
    }
}
