using System.Diagnostics;
using Dornapel.Platform.Logging;
using Dornapel.Platform.Online;
using Dornapel.Platform.Time;
using Dornapel.Server;
using Dornapel.Tests.Server;

namespace Dornapel.Benchmarks;

/// <summary>
/// Two servers on one PostgreSQL, and signed-in players in teams who chat under the server's rules, each through the game's own
/// <see cref="Cloud"/>. Half way through, one server is killed.
/// </summary>
internal sealed class Crowd : IDisposable
{
    private const int TeamSize = 25;
    private const int PlayersForOneWriteASecond = 10;
    private const int AtOnce = 100;
    private const int SecondsToWarmUp = 10;

    private readonly Clocks clocks = new();
    private readonly ManualResetEventSlim never = new();
    private readonly ServerProcess first, second;
    private readonly Cloud staff;
    private readonly List<Cloud> players = [];
    private readonly List<Listener> chats = [];
    private readonly List<(int Player, string Key)> acknowledged = [];
    private readonly Dictionary<CloudStatus, int> answers = [];
    private readonly List<double> delays = [];
    private int sent;

    private Crowd(string database)
    {
        (first, second) = (new(database), new(database));
        staff = new(new RemoteHost([second.Address], Log.Silent), clocks, Log.Silent, staffKey: ServerProcess.StaffKey);
    }

    /// <summary>False when a write was lost.</summary>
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

        Chat(SecondsToWarmUp, null);
        var work = first.Work + second.Work;
        Chat(seconds, "two servers");
        var bytes = first.Bytes + second.Bytes;
        Console.WriteLine($"  {(bytes - empty) / count / 1024} KB a connection (both servers: {bytes >> 20} MB, empty {empty >> 20}); "
            + $"they keep {(first.Work + second.Work - work).TotalSeconds / seconds:0.0} processors busy");
        clocks.Real.After(0.5, first.Kill);
        Chat(seconds, "one is killed");
        Chat(seconds, "the other alone");

        var stored = Enumerable.Range(0, count / TeamSize).Select(team => Await(staff.Find(new(ChatOf(team)))).Value!).ToList();
        var lost = acknowledged.Count(each => !Holds(stored[each.Player / TeamSize], each));
        var unheard = chats.Where((chat, player) => !Versions(chat.Documents).SequenceEqual(Versions(stored[player / TeamSize]))).Count();
        Console.WriteLine($"Of {acknowledged.Count} acknowledged writes {lost} are lost; {unheard} players have missed something.");
        return lost + unheard == 0;

        bool Holds(IReadOnlyList<Document> chat, (int Player, string Key) write) =>
            chat.Any(said => said.Id == players[write.Player].PlayerId && said.Has(write.Key));

        static IEnumerable<long> Versions(IEnumerable<Document> chat) => chat.Select(said => said.Version);
    }

    private void Gather(int count)
    {
        var host = new RemoteHost([first.Address, second.Address], Log.Silent);
        while (players.Count < count)
        {
            var some = Enumerable.Range(0, Math.Min(AtOnce, count - players.Count)).Select(_ => new Cloud(host, clocks, Log.Silent))
                .ToList();
            players.AddRange(some);
            foreach (var signIn in some.Select(player => player.SignIn()).ToList()) Insist(Await(signIn).Status);
        }
        foreach (var (team, members) in players.Chunk(TeamSize).Index())
        {
            var ids = string.Join(',', members.Select(member => member.PlayerId));
            Insist(Await(staff.Set($"{Collections.Teams}/{team}", new() { ["TeamUserIDs"] = ids })));
            chats.AddRange(members.Select(member => member.Listen(new Query(ChatOf(team)), Hear)));
        }
        clocks.Mailbox.Settle();

        static void Insist(CloudStatus status)
        {
            if (status != CloudStatus.Done) throw new InvalidOperationException($"The players can't be gathered: {status}.");
        }
    }

    private void Chat(int seconds, string? title)
    {
        delays.Clear();
        answers.Clear();
        var (clock, rate, before, shown) = (Stopwatch.StartNew(), (double)players.Count / PlayersForOneWriteASecond, sent, 0.0);
        // A second more, in which nothing is said and the last words arrive.
        for (var now = 0.0; now < seconds + 1; now = clock.Elapsed.TotalSeconds)
        {
            while (sent - before < Math.Min(now, seconds) * rate) Say();
            clocks.Advance(now - shown);
            shown = now;
            never.Wait(1);
        }
        clocks.Mailbox.Settle();
        if (title is null) return;
        delays.Sort();
        Console.WriteLine($"{title}: {rate:0} writes a second ({string.Join(", ", answers.Select(each => $"{each.Value} {each.Key}"))}), "
            + $"{delays.Count} deliveries: half in {At(0.5):0} ms, 99 of 100 in {At(0.99):0} ms, the last in {At(1):0} ms");

        double At(double share) => delays.Count == 0 ? double.NaN : delays[(int)((delays.Count - 1) * share)];
    }

    private void Say()
    {
        // A prime leads through all players, and from team to team.
        var (player, key) = ((int)(sent * 7919L % players.Count), $"{++sent}");
        var message = new Fields { [key] = $"ChatType:{Stopwatch.GetTimestamp()}:Has anybody a life to spare for me?" };
        _ = Note(players[player].Merge($"{ChatOf(player / TeamSize)}/{players[player].PlayerId}", message));

        async Task Note(Task<CloudStatus> writing)
        {
            var status = await writing;
            answers[status] = answers.GetValueOrDefault(status) + 1;
            if (status == CloudStatus.Done) acknowledged.Add((player, key));
        }
    }

    private void Hear(IReadOnlyList<DocumentChange> changes)
    {
        foreach (var (_, said, before) in changes)
        {
            foreach (var key in said.Keys.Where(key => before?.Has(key) != true))
                delays.Add(Stopwatch.GetElapsedTime(long.Parse(said.Text(key).Split(':')[1])).TotalMilliseconds);
        }
    }

    private T Await<T>(Task<T> call)
    {
        clocks.Mailbox.Settle();
        return call.Result;
    }

    private static string ChatOf(int team) => Collections.ChatOf($"{team}");
}
