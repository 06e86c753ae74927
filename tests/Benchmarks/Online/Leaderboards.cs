using System.Diagnostics;
using Dornapel.Platform.Logging;
using Dornapel.Platform.Online;
using Dornapel.Platform.Time;
using Dornapel.Server;
using Dornapel.Tests.Server;

namespace Dornapel.Benchmarks;

/// <summary>How long a game waits for the best 50 of a large number of players.</summary>
internal static class Leaderboards
{
    private const int Requests = 200;
    private const int RequestsOfOneGame = 20;

    public static void Measure(LocalPostgres postgres, int players)
    {
        var database = postgres.NewDatabase();
        using var server = new ServerProcess(database);
        // The records of the players, as a server would store them: about a kilobyte each, from 100 countries and 10 weeks.
        LocalPostgres.Run(database, $"""
            INSERT INTO documents (path, collection, version, body, fields)
            SELECT '{Collections.Players}/' || id, '{Collections.Players}', 1,
                (fields || jsonb_build_object('EmailId', id || '@example.org', 'Rest', repeat('.', 800)))::text, fields
            FROM (SELECT id, jsonb_build_object(
                'DisplayName', 'User' || id, 'Country', 'Land' || id % 100, 'ReachLevel', (random() ^ 4 * 5000)::int,
                'WeeklyLeaderBoardDate', (random() * 9)::int, 'WeeklyLeaderBoardScore', (random() * 300)::int) AS fields
                FROM generate_series(1, {players}) id) made;
            ANALYZE documents;
            """);
        var world = new Query(Collections.Players).Take(50);
        var country = world.WhereEqual("Country", "Land7");
        var host = new RemoteHost([server.Address], Log.Silent);
        Measure("the world", world.OrderByDescending("ReachLevel"));
        Measure("one country", country.OrderByDescending("ReachLevel"));
        Measure("one country's week", country.WhereEqual("WeeklyLeaderBoardDate", 3).OrderByDescending("WeeklyLeaderBoardScore"));

        void Measure(string title, Query query)
        {
            var clocks = new Clocks();
            var times = new List<double>();
            var found = 0;
            while (times.Count < Requests)
            {
                // A new game connects every few requests, because the server slows down a game that keeps asking.
                using var game = new Cloud(host, clocks, Log.Silent);
                // This first request waits for the connection, so it isn't measured.
                game.Time();
                clocks.Mailbox.Settle();
                for (var i = 0; i < RequestsOfOneGame; i++)
                {
                    var start = Stopwatch.GetTimestamp();
                    var answer = game.Find(query);
                    clocks.Mailbox.Settle();
                    times.Add(Stopwatch.GetElapsedTime(start).TotalMilliseconds);
                    found = answer.Result.Value!.Count;
                }
            }
            times.Sort();
            Console.WriteLine($"The top {found} of {title}, among {players} players: half in {times[Requests / 2]:0.0} ms, "
                + $"95 of 100 in {times[Requests * 95 / 100]:0.0} ms");
        }
    }
}
