using System.Diagnostics;
using Dornapel.Platform.Online;

namespace Dornapel.Benchmarks;

/// <summary>
/// One signed-in player who listens to a chat, on the game's own link. He counts what he hears and keeps none of it: with the
/// documents of ten thousand games on one heap, it is this program's garbage collector that would be measured.
/// </summary>
internal sealed class Chatter : ILinkWatcher, IDisposable
{
    public string Id { get; }

    /// <summary>The messages that have reached him, each counted once.</summary>
    public int Heard { get; private set; }

    private readonly ICloudLink link;
    private readonly Dictionary<int, long> newestOfSender = [];
    private long lastSecond;
    private (Query Query, Action<TimeSpan> Tell)? chat;

    private Chatter(ICloudHost host, Reply? signedIn)
    {
        Id = signedIn?.Account!.PlayerId ?? "";
        link = host.Connect(new(signedIn?.Session), this);
    }

    public static async Task<Chatter> SignIn(ICloudHost host)
    {
        using var stranger = new Chatter(host, null);
        return new(host, Insist(await stranger.link.Send(new Call.SignIn(Account.Local, Secrets.New(), Secrets.New()))));
    }

    /// <param name="tell">Hears how long each message was on its way.</param>
    public async Task Listen(string collection, Action<TimeSpan> tell)
    {
        chat = (new(collection), tell);
        Insist(await link.Send(new Call.Listen(1, chat.Value.Query)));
    }

    /// <summary>Answers also the second that names the message.</summary>
    public async Task<(long Second, CloudStatus Status)> Say()
    {
        var second = lastSecond = Math.Max(lastSecond + 1, TimeProvider.System.GetUtcNow().ToUnixTimeSeconds());
        var reply = await link.Send(new Call.Commit([Write.Merge($"{chat!.Value.Query.Collection}/{Id}", new()
        {
            [$"{second}"] = $"ChatType:{Stopwatch.GetTimestamp()}:Has anybody a life to spare for me?",
        })]));
        return (second, reply.Status);
    }

    public void Connected(Reply greeting, bool isAgain)
    {
        if (isAgain && chat is var (query, _)) link.Send(new Call.Listen(1, query));
    }

    public void Lost()
    {
    }

    public void Hear(Reply news)
    {
        foreach (var said in news.Documents ?? [])
        {
            var sender = int.Parse(said.Id);
            var newest = newestOfSender.GetValueOrDefault(sender);
            foreach (var key in said.Keys.Where(key => long.Parse(key) > newest))
            {
                Heard += 1;
                newestOfSender[sender] = long.Parse(key);
                chat!.Value.Tell(Stopwatch.GetElapsedTime(long.Parse(said.Text(key).Split(':')[1])));
            }
        }
    }

    public void Dispose() => link.Dispose();

    private static Reply Insist(Reply reply) =>
        reply.Status == CloudStatus.Done ? reply : throw new InvalidOperationException($"The players can't be gathered: {reply}.");
}
