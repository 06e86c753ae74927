using System.Net.WebSockets;
using System.Threading.Channels;

namespace Dornapel.Server;

/// <summary>One game's link, from the server's side. Whatever goes wrong with it ends it, and nothing else.</summary>
internal sealed class Connection(WebSocket socket, Keeper keeper, Doorman.Pass pass)
{
    // So much comes with every game, and with the memory that a connection is known to take.
    private const int BytesOfUsualListeners = 32 << 10;

    private readonly Channel<Parts> unsent = Channel.CreateUnbounded<Parts>(new() { SingleReader = true });
    private long unpaidBytes;
    private long followed;
    private long listening;

    public async Task Serve(CancellationToken gone, CancellationToken stopping)
    {
        using var end = CancellationTokenSource.CreateLinkedTokenSource(gone, stopping);
        using var desk = new Desk(keeper, news =>
        {
            // All that a listener matches at its start is fetched like any query's answer; the changes after it are others' doing.
            var bytes = Say(news);
            if (news.Removed is null) Interlocked.Add(ref unpaidBytes, bytes);
        }, HoldForListeners);
        var speaking = Speak(end.Token);
        try
        {
            // A greeting is due as soon as somebody has come.
            pass.Expect(0);
            Action<int> expect = pass.Expect;
            for (var isFirst = true; ; isFirst = false)
            {
                var message = await Wire.Receive(socket, Wire.LargestCallOf(desk.Caller), end.Token, expect);
                pass.Keep(message?.Length ?? 0);
                if (message is null || !await Answer(message, desk, isFirst, end.Token)) break;
                pass.Keep(0);
            }
        }
        catch (Exception e) when (e is WebSocketException or OperationCanceledException or IOException or ObjectDisposedException)
        {
            // The game has gone, or broken the protocol.
        }
        unsent.Writer.TryComplete();
        await end.CancelAsync();
        await speaking;
        foreach (var purse in pass.Purses) purse.CountFollowed(-followed);
    }

    /// <summary>False when it is no call, or not the one with which a link begins.</summary>
    private async Task<bool> Answer(byte[] message, Desk desk, bool isFirst, CancellationToken cancel)
    {
        var purses = pass.Purses;
        var (entered, writes, bytes, errand) = (0, 0, (long)message.Length, new Errand(cancel));
        try
        {
            for (; entered < purses.Count; entered++) await purses[entered].Enter(cancel);
            if (Wire.ReadCall(message) is not { } call || isFirst != call is Call.Hello) return false;
            writes = (call as Call.Commit)?.Writes.Count ?? 0;
            var reply = call switch
            {
                Call.SignIn when !pass.MaySignIn() => Refuse(CloudStatus.Failed, "Too many sign in from this address."),
                Call.Listen { Query.Id: null } when purses.Any(purse => purse.FollowsTooMuch) =>
                    Refuse(CloudStatus.Refused, "The player's queries follow too much."),
                _ => await desk.Answer(call, errand),
            };
            if (isFirst) pass.Know(desk.Caller);
            if (call is Call.Listen or Call.Unlisten) CountFollowed(desk.BytesFollowed);
            bytes += errand.Bytes + Say(reply) + Interlocked.Exchange(ref unpaidBytes, 0);
            return true;

            Reply Refuse(CloudStatus status, string reason) => new(status) { Number = call.Number, Reason = reason };
        }
        finally
        {
            while (entered > 0) purses[--entered].Pay(writes, bytes, errand.Work);
        }
    }

    private void CountFollowed(long now)
    {
        foreach (var purse in pass.Purses) purse.CountFollowed(now - followed);
        followed = now;
    }

    private void HoldForListeners(long more)
    {
        var now = Interlocked.Add(ref listening, more);
        pass.Hold(Math.Max(now, BytesOfUsualListeners) - Math.Max(now - more, BytesOfUsualListeners));
    }

    private int Say(Reply reply)
    {
        var message = Wire.Pack(reply);
        if (!pass.Hold(message.Length) || !unsent.Writer.TryWrite(message)) pass.Hold(-message.Length);
        return message.Length;
    }

    private async Task Speak(CancellationToken cancel)
    {
        try
        {
            // It waits with neither a token nor the last message in hand: every collection would have to move those of all links.
            while (await unsent.Reader.WaitToReadAsync(CancellationToken.None))
            {
                if (unsent.Reader.TryRead(out var message)) await Send(message, cancel);
            }
        }
        catch (Exception e) when (e is WebSocketException or OperationCanceledException or IOException or ObjectDisposedException)
        {
            socket.Abort();
        }
    }

    private async ValueTask Send(Parts message, CancellationToken cancel)
    {
        try
        {
            var left = message.Length;
            foreach (var part in message.All)
                await socket.SendAsync(part, WebSocketMessageType.Text, endOfMessage: (left -= part.Count) == 0, cancel);
        }
        finally
        {
            pass.Hold(-message.Length);
        }
    }
}
