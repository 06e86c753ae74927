using System.Diagnostics;
using Dornapel.Platform.Online;

namespace Dornapel.Benchmarks;

/// <summary>
/// A signed-in player who listens to a chat over the game's own connection. Messages are counted but not kept: with the
/// documents of ten thousand games in memory, the benchmark would measure its own garbage collector.
/// </summary>
internal sealed class Chatter : ICloudEvents, IDisposable
{
    public string Id { get; }

    /// <summary>The number of different messages received.</summary>
    public int Heard { get; private set; }

    private readonly ICloudConnection connection;
    private readonly Dictionary<int, long> newestOfSender = [];
    private long lastKey;
    private (Query Query, Action<TimeSpan> Tell)? chat;

    private Chatter(ICloudHost host, Reply? signedIn)
    {
        Id = signedIn?.Account!.PlayerId ?? "";
        connection = host.Connect(new(signedIn?.Session), this);
    }

    public static async Task<Chatter> SignIn(ICloudHost host)
    {
        using var stranger = new Chatter(host, null);
        var reply = await stranger.connection.Send(new Call.SignIn(Account.Local, Proof: Secrets.New(), Device: Secrets.New()));
        return new(host, Insist(reply));
    }

    /// <param name="tell">Called with the delay of each message.</param>
    public async Task Listen(string collection, Action<TimeSpan> tell)
    {
        chat = (new(collection), tell);
        Insist(await connection.Send(new Call.Listen(Listener: 1, chat.Value.Query)));
    }

    /// <summary>Sends a message. Its key is the Unix time in seconds, or the next free second.</summary>
    public async Task<(long Key, CloudStatus Status)> Say()
    {
        lastKey = Math.Max(lastKey + 1, TimeProvider.System.GetUtcNow().ToUnixTimeSeconds());
        var key = lastKey;
        var reply = await connection.Send(new Call.Commit([Write.Merge($"{chat!.Value.Query.Collection}/{Id}", new()
        {
            [$"{key}"] = $"ChatType:{Stopwatch.GetTimestamp()}:Has anybody a life to spare for me?",
        })]));
        return (key, reply.Status);
    }

    public void Connected(Reply greeting, bool isAgain)
    {
        if (isAgain && chat is { } current) connection.Send(new Call.Listen(Listener: 1, current.Query));
    }

    public void Lost()
    {
    }

    public void Hear(Reply news)
    {
        foreach (var document in news.Documents ?? [])
        {
            var sender = int.Parse(document.Id);
            var newest = newestOfSender.GetValueOrDefault(sender);
            foreach (var key in document.Keys.Where(key => long.Parse(key) > newest))
            {
                Heard++;
                newestOfSender[sender] = long.Parse(key);
                var sentAt = long.Parse(document.Text(key).Split(':')[1]);
                chat!.Value.Tell(Stopwatch.GetElapsedTime(sentAt));
            }
        }
    }

    public void Dispose() => connection.Dispose();

    private static Reply Insist(Reply reply) =>
        reply.Status == CloudStatus.Done ? reply : throw new InvalidOperationException($"The players can't be gathered: {reply}.");
}
