using System.Net.WebSockets;

namespace Dornapel.Server;

/// <summary>One game's link, from the server's side. Whatever goes wrong with it ends it, and nothing else.</summary>
internal sealed class Connection(WebSocket socket, Keeper keeper, Turns turns, Doorman.Pass pass)
{
    // So much comes with every game, and with the memory that a connection is known to take.
    private const int BytesOfUsualListeners = 32 << 10;

    // Anybody may meet somebody else once, and has then only to try again.
    private const int ConflictsBeforeTurn = 2;

    private readonly Outbox unsent = new(pass);
    private long unpaidBytes;
    private long followed;
    private long listening;
    private int conflicts;

    public async Task Serve(CancellationToken gone, CancellationToken stopping)
    {
        using var end = CancellationTokenSource.CreateLinkedTokenSource(gone, stopping);
        using var desk = new Desk(keeper, news =>
        {
            // All that a listener matches at its start is fetched like any query's answer; the changes after it are others' doing.
            var bytes = unsent.Tell(news);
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
        unsent.Close();
        await end.CancelAsync();
        await speaking;
        foreach (var purse in pass.Purses) purse.CountFollowed(-followed);
    }

    /// <summary>False when it is no call, or not the one with which a link begins.</summary>
    private async Task<bool> Answer(byte[] message, Desk desk, bool isFirst, CancellationToken cancel)
    {
        var purses = pass.Purses;
        var entered = 0;
        var writes = 0;
        var bytes = (long)message.Length;
        var errand = new Errand(cancel);
        try
        {
            await Enter();
            if (Wire.ReadCall(message) is not { } call || isFirst != call is Call.Hello) return false;
            var player = desk.Caller.Player ?? "";
            var paths = PathsOf(call);
            if (turns.Wait(player, paths) is { IsCompleted: false } turn)
            {
                // Others of his address are served meanwhile. What he says on his other links waits, or they would all write after it.
                Leave(stays: 1);
                await turn.WaitAsync(cancel);
                await Enter();
            }
            writes = paths.Count;
            var reply = call switch
            {
                Call.SignIn when !pass.MaySignIn() => Refuse(CloudStatus.Failed, "Too many sign in from this address."),
                Call.Listen { Query.Id: null } when purses.Any(purse => purse.FollowsTooMuch) =>
                    Refuse(CloudStatus.Refused, "The player's queries follow too much."),
                _ => await desk.Answer(call, errand),
            };
            if (isFirst) pass.Know(desk.Caller);
            if (call is Call.Commit { Read: not null }) conflicts = reply.Moved.Count == 0 ? 0 : conflicts + 1;
            if (reply.Moved.Count > 0 && conflicts >= ConflictsBeforeTurn) turns.Ask(player, reply.Moved);
            if (paths.Count > 0 && reply.Status == CloudStatus.Done) turns.Finish(player, paths);
            if (call is Call.Listen or Call.Unlisten) CountFollowed(desk.BytesFollowed);
            bytes += errand.Bytes + unsent.Answer(reply) + Interlocked.Exchange(ref unpaidBytes, 0);
            return true;

            Reply Refuse(CloudStatus status, string reason) => new(status) { Number = call.Number, Reason = reason };
        }
        finally
        {
            Leave(stays: 0);
        }

        async Task Enter()
        {
            for (; entered < purses.Count; entered++) await purses[entered].Enter(cancel);
        }

        void Leave(int stays)
        {
            while (entered > stays) purses[--entered].Pay(writes, bytes, errand.Work);
        }
    }

    private static List<string> PathsOf(Call call) =>
        call is Call.Commit commit ? [.. commit.Writes.OfType<Write>().Select(write => write.Path)] : [];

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

    private async Task Speak(CancellationToken cancel)
    {
        try
        {
            // It waits with neither a token nor the last message in hand: every collection would have to move those of all links.
            while (await unsent.Wait())
            {
                if (unsent.Take() is var (message, bytes)) await Send(message, bytes, cancel);
            }
        }
        catch (Exception e) when (e is WebSocketException or OperationCanceledException or IOException or ObjectDisposedException)
        {
            socket.Abort();
        }
    }

    private async ValueTask Send(Parts message, long bytes, CancellationToken cancel)
    {
        try
        {
            var left = message.Length;
            foreach (var part in message.All)
                await socket.SendAsync(part, WebSocketMessageType.Text, endOfMessage: (left -= part.Count) == 0, cancel);
        }
        finally
        {
            pass.Hold(-bytes);
        }
    }
}
