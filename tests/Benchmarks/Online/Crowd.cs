/*
 * Servers, staff and players are set up, loaded with chat at a steady rate, and checked against
 * what the database holds in the end. Gather signs the players in and forms the teams, and Chat
 * then runs four times: to warm up, with two servers, during the kill, and with the survivor. Say
 * records each answer and CountDelivery each arrival, while the thread that runs Chat paces the
 * writes. The final check compares these records with the stored chats.
 */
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
    /// <summary>
    /// With 1000 players, 100 writes a second are sent.
    /// </summary>
    private const int PlayersForOneWriteASecond = 10;
    private const int MaxSignInsAtOnce = 100;

    // By then, each player has received a message from every team mate, and the servers have compiled their busiest code.
    private const int SecondsToWarmUp = 20;

    private readonly Clocks clocks = new();
    // Nothing sets this, so a wait for it is a pause.
    private readonly ManualResetEventSlim neverSet = new();
    private readonly ServerProcess first, second;
    private readonly Cloud staff;
    /// <summary>
    /// The order matters: a player's index divided by TeamSize is the number of the team, so player
    /// 60 is in team 2.
    /// </summary>
    private readonly List<Chatter> players = [];
    /// <summary>
    /// Filled by writes that finish on different threads, and kept over all rounds for the final
    /// check.
    /// </summary>
    private readonly ConcurrentQueue<(int Player, int Number, long MessageKey, CloudStatus Status)> answers = [];

    /// <summary>The number of deliveries for each delay in milliseconds.</summary>
    private readonly int[] deliveries = new int[60_000];

    /// <summary>
    /// Counts on through all rounds, so each write has a number of its own and a round can be told
    /// by its first number.
    /// </summary>
    private int sent;

    private Crowd(string database)
    {
        first = new(database);
        second = new(database);
        // The staff talks only to the second server, because the first is killed before the stored
        // chats are read.
        staff = new(new RemoteHost([second.Address], Log.Silent), clocks, Log.Silent, staffKey: ServerProcess.StaffKey);
    }

    /// <summary>Returns false if a write was lost or a player has missed a message.</summary>
    public static bool Measure(LocalPostgres postgres, int count, int seconds)
    {
        using var crowd = new Crowd(postgres.NewDatabase());
        // Players beyond the last full team are left out: 1010 become 40 teams, or 1000 players.
        var fullTeams = count / TeamSize;
        return crowd.Measure(fullTeams * TeamSize, seconds);
    }

    public void Dispose()
    {
        // The players and the staff close their connections before the servers go.
        foreach (var part in (IDisposable[])[.. players, staff, first, second]) part.Dispose();
    }

    private bool Measure(int count, int seconds)
    {
        // Measured before anybody signs in, so that the growth can be divided among the
        // connections.
        var emptyBytes = first.MemoryBytes + second.MemoryBytes;
        var gathering = Stopwatch.StartNew();
        Gather(count);
        Console.WriteLine($"{count} players have signed in and listen to their teams after {gathering.Elapsed.TotalSeconds:0} s.");

        Chat(SecondsToWarmUp, title: null);
        var workBefore = first.Work + second.Work;
        Chat(seconds, "two servers");
        var work = first.Work + second.Work - workBefore;
        var bytes = first.MemoryBytes + second.MemoryBytes;
        Console.WriteLine($"  {(bytes - emptyBytes) / count / 1024} KB a connection "
            + $"(both servers: {bytes >> 20} MB, empty {emptyBytes >> 20}); "
            + $"they keep {work.TotalSeconds / seconds:0.0} processors busy");

        // Not awaited: the kill happens half a second into the round that starts on the next line.
        Task.Delay(TimeSpan.FromSeconds(0.5), TimeProvider.System).ContinueWith(_ => first.Kill());
        Chat(seconds, "one is killed");
        Chat(seconds, "the other alone");

        // The position in this list is the team's number, which the checks below rely on.
        var stored = Enumerable.Range(0, count / TeamSize).Select(team => Await(staff.Find(new(ChatOf(team)))).Value!).ToList();
        var acknowledged = answers.Where(answer => answer.Status == CloudStatus.Done).ToList();
        // A write is lost if its server answered Done but the sender's document in the team's chat
        // lacks the key.
        var lost = acknowledged.Count(answer => !stored[answer.Player / TeamSize]
            .Any(sender => sender.Id == players[answer.Player].Id && sender.Has($"{answer.MessageKey}")));
        // Counts what is stored, not what was acknowledged, since a write can be stored although
        // its answer got lost. A player should have heard exactly this many messages, their own
        // included.
        var messagesInTeams = stored.ConvertAll(senders => senders.Sum(sender => sender.Keys.Count()));
        var playersWithGaps = players.Where((player, index) => player.Heard != messagesInTeams[index / TeamSize]).Count();
        Console.WriteLine($"Of {acknowledged.Count} acknowledged writes {lost} are lost; {playersWithGaps} players have missed something.");
        return lost + playersWithGaps == 0;
    }

    private void Gather(int count)
    {
        var host = new RemoteHost([first.Address, second.Address], Log.Silent);
        // WhenAll keeps the order of its tasks, and each batch is finished before the next starts.
        foreach (var batch in Enumerable.Range(0, count).Chunk(MaxSignInsAtOnce))
            players.AddRange(Task.WhenAll(batch.Select(_ => Chatter.SignIn(host))).Result);
        foreach (var (team, members) in players.Chunk(TeamSize).Index())
        {
            var ids = string.Join(',', members.Select(member => member.Id));
            // The team's members are stored before they begin to listen to its chat.
            Await(staff.Set($"{Collections.Teams}/{team}", new() { ["TeamUserIDs"] = ids }));
            Task.WaitAll(members.Select(member => member.Listen(ChatOf(team), CountDelivery)));
        }
    }

    /// <summary>Lets the players write for a while, and prints how it went if there is a title.</summary>
    private void Chat(int seconds, string? title)
    {
        Array.Clear(deliveries);
        var rate = players.Count / PlayersForOneWriteASecond;
        var sentBefore = sent;
        var paused = GC.GetTotalPauseDuration();
        var clock = Stopwatch.StartNew();
        var writes = new List<Task>();
        // Sends on schedule without waiting for answers, so slow servers don't lower the load. At
        // 100 writes a second, 250 are due after 2.5 s, and any shortfall is made up without a
        // pause.
        while (sent - sentBefore < seconds * rate)
        {
            if (sent - sentBefore < clock.Elapsed.TotalSeconds * rate)
            {
                sent++;
                writes.Add(Say(sent));
            }
            else neverSet.Wait(millisecondsTimeout: 1);
        }
        // Taken before the answers are awaited, so the printed rate is that of the sending.
        var elapsed = clock.Elapsed.TotalSeconds;
        Task.WaitAll(writes);
        // Waits for the last messages to arrive.
        neverSet.Wait(millisecondsTimeout: 1000);
        if (title is null) return;
        var statuses = answers.Where(answer => answer.Number > sentBefore).CountBy(answer => answer.Status)
            .Select(count => $"{count.Value} {count.Key}");
        var pause = GC.GetTotalPauseDuration() - paused;
        Console.WriteLine($"{title}: {writes.Count / elapsed:0} writes a second ({string.Join(", ", statuses)}), "
            + $"{deliveries.Sum()} deliveries: "
            + $"half in {DelayOf(0.5)} ms, 99 of 100 in {DelayOf(0.99)} ms, the last in {DelayOf(1)} ms "
            + $"(the players' own program stood still for {pause.TotalSeconds / elapsed:0%} of the time)");
    }

    /// <summary>
    /// The product is computed in 64 bits, as it would overflow an int after some 271,000 writes.
    /// Of 1000 players, write 1 falls to player 919 and write 2 to player 838.
    /// </summary>
    private async Task Say(int number)
    {
        // Steps of a prime number reach every player, and change teams each time.
        var player = (int)(number * 7919L % players.Count);
        var (messageKey, status) = await players[player].Say();
        answers.Enqueue((player, number, messageKey, status));
    }

    /// <summary>
    /// Rounds up, so 0.3 ms counts as 1, and puts everything from 59,999 ms on into the last slot.
    /// Deliveries can arrive on several threads at once, hence the atomic increment.
    /// </summary>
    private void CountDelivery(TimeSpan delay) =>
        Interlocked.Increment(ref deliveries[(int)Math.Min(Math.Ceiling(delay.TotalMilliseconds), deliveries.Length - 1)]);

    /// <summary>The delay in milliseconds within which this share of the deliveries arrived.</summary>
    private int DelayOf(double share)
    {
        // Adds up the slots from the shortest delay until the share is reached: of 200 deliveries,
        // 0.99 asks for 198. Without deliveries the result is 0.
        var wanted = deliveries.Sum() * share;
        var arrived = 0.0;
        for (var delay = 0; delay < deliveries.Length; delay++)
        {
            arrived += deliveries[delay];
            if (arrived >= wanted) return delay;
        }
        return -1;
    }

    private T Await<T>(Task<T> call)
    {
        // The staff's cloud was made with these clocks, so their mailbox is settled before this
        // thread blocks on the result.
        clocks.Mailbox.Settle();
        return call.Result;
    }

    private static string ChatOf(int team) => Collections.ChatOf($"{team}");
}
