using System.Collections.Concurrent;
using System.Diagnostics;
using Dornapel.Platform.Logging;
using Dornapel.Platform.Online;
using Dornapel.Platform.Time;
using Dornapel.Server;
using Dornapel.Tests.Server;

namespace Dornapel.Benchmarks;

/// <summary>
/// Two servers on one PostgreSQL, and signed-in players in teams who chat under the server's rules. Half way through, one server
/// is killed.
/// </summary>
internal sealed class Crowd : IDisposable
{
    private const int TeamSize = 25;
    private const int PlayersForOneWriteASecond = 10;
    private const int SignInsAtOnce = 100;

    // Runs until each player has received a message from every team mate, and the servers have compiled their busiest code.
    private const int SecondsToWarmUp = 20;

    private readonly Clocks clocks = new();

    // Nothing sets this, so a wait for it is a pause.
    private readonly ManualResetEventSlim neverSet = new();

    private readonly ServerProcess first, second;
    private readonly Cloud staff;
    private readonly List<Chatter> players = [];
    private readonly ConcurrentQueue<(int Player, int Number, long Second, CloudStatus Status)> answers = [];

    /// <summary>The number of deliveries for each delay in milliseconds.</summary>
    private readonly int[] deliveries = new int[60_000];

    private int sent;

    private Crowd(string database)
    {
        first = new(database);
        second = new(database);
        staff = new(new RemoteHost([second.Address], Log.Silent), clocks, Log.Silent, staffKey: ServerProcess.StaffKey);
    }

    /// <summary>Returns false if a write was lost.</summary>
    public static bool Measure(LocalPostgres postgres, int count, int seconds)
    {
        using var crowd = new Crowd(postgres.NewDatabase());
        return crowd.Measure(count / TeamSize * TeamSize, seconds);
    }

    public void Dispose()
    {
        foreach (var each in (IDisposable[])[.. players, staff, first, second]) each.Dispose();
    }

    private bool Measure(int count, int seconds)
    {
        var empty = first.Bytes + second.Bytes;
        var gathering = Stopwatch.StartNew();
        Gather(count);
        Console.WriteLine($"{count} players have signed in and listen to their teams after {gathering.Elapsed.TotalSeconds:0} s.");

        Chat(SecondsToWarmUp, title: null);
        var work = first.Work + second.Work;
        Chat(seconds, "two servers");
        var bytes = first.Bytes + second.Bytes;
        Console.WriteLine($"  {(bytes - empty) / count / 1024} KB a connection (both servers: {bytes >> 20} MB, empty {empty >> 20}); "
            + $"they keep {(first.Work + second.Work - work).TotalSeconds / seconds:0.0} processors busy");
        Task.Delay(TimeSpan.FromSeconds(0.5), TimeProvider.System).ContinueWith(_ => first.Kill());
        Chat(seconds, "one is killed");
        Chat(seconds, "the other alone");

        var stored = Enumerable.Range(0, count / TeamSize).Select(team => Await(staff.Find(new(ChatOf(team)))).Value!).ToList();
        var acknowledged = answers.Where(each => each.Status == CloudStatus.Done).ToList();
        var lost = acknowledged.Count(each =>
            !stored[each.Player / TeamSize].Any(said => said.Id == players[each.Player].Id && said.Has($"{each.Second}")));
        var unheard = players.Where((player, place) => player.Heard != stored[place / TeamSize].Sum(said => said.Keys.Count())).Count();
        Console.WriteLine($"Of {acknowledged.Count} acknowledged writes {lost} are lost; {unheard} players have missed something.");
        return lost + unheard == 0;
    }

    private void Gather(int count)
    {
        var host = new RemoteHost([first.Address, second.Address], Log.Silent);
        foreach (var some in Enumerable.Range(0, count).Chunk(SignInsAtOnce))
            players.AddRange(Task.WhenAll(some.Select(_ => Chatter.SignIn(host))).Result);
        foreach (var (team, members) in players.Chunk(TeamSize).Index())
        {
            Await(staff.Set($"{Collections.Teams}/{team}", new() { ["TeamUserIDs"] = string.Join(',', members.Select(each => each.Id)) }));
            Task.WaitAll(members.Select(member => member.Listen(ChatOf(team), Count)));
        }
    }

    private void Chat(int seconds, string? title)
    {
        Array.Clear(deliveries);
        var rate = players.Count / PlayersForOneWriteASecond;
        var before = sent;
        var paused = GC.GetTotalPauseDuration();
        var clock = Stopwatch.StartNew();
        var saying = new List<Task>();
        while (sent - before < seconds * rate)
        {
            if (sent - before < clock.Elapsed.TotalSeconds * rate) saying.Add(Say(++sent));
            else neverSet.Wait(1);
        }
        var took = clock.Elapsed.TotalSeconds;
        Task.WaitAll(saying);
        // Waits for the last messages to arrive.
        neverSet.Wait(1000);
        if (title is null) return;
        var ends = answers.Where(each => each.Number > before).CountBy(each => each.Status).Select(each => $"{each.Value} {each.Key}");
        Console.WriteLine($"{title}: {saying.Count / took:0} writes a second ({string.Join(", ", ends)}), {deliveries.Sum()} deliveries: "
            + $"half in {At(0.5)} ms, 99 of 100 in {At(0.99)} ms, the last in {At(1)} ms "
            + $"(the players' own program stood still for {(GC.GetTotalPauseDuration() - paused).TotalSeconds / took:0%} of the time)");
    }

    private async Task Say(int number)
    {
        // Steps of a prime number reach every player, and change teams each time.
        var player = (int)(number * 7919L % players.Count);
        var (second, status) = await players[player].Say();
        answers.Enqueue((player, number, second, status));
    }

    private void Count(TimeSpan delay) =>
        Interlocked.Increment(ref deliveries[(int)Math.Min(Math.Ceiling(delay.TotalMilliseconds), deliveries.Length - 1)]);

    /// <summary>The delay in milliseconds within which this share of the deliveries arrived.</summary>
    private int At(double share)
    {
        var left = deliveries.Sum() * share;
        return Array.FindIndex(deliveries, count => (left -= count) <= 0);
    }

    private T Await<T>(Task<T> call)
    {
        clocks.Mailbox.Settle();
        return call.Result;
    }

    private static string ChatOf(int team) => Collections.ChatOf($"{team}");
}
