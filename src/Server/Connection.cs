using System.Net.WebSockets;

namespace Dornapel.Server;

/// <summary>The server's side of one game's connection. Any error ends this connection, and nothing else.</summary>
internal sealed class Connection(
    WebSocket socket, LocalHost host, WriteReservations reservations, ConnectionLimiter.AcceptedConnection accepted)
{
    // The memory of a game's listeners counts only beyond this size, because every game has some.
    private const int BytesOfUsualListeners = 32 << 10;

    // A single conflict may happen to anybody, and the next attempt usually succeeds.
    private const int ConflictsBeforeReservation = 2;

    private readonly Outbox unsent = new(accepted);
    private long unpaidBytes;
    private long followedBytes;
    private long listenerBytes;
    private int conflicts;

    public async Task Serve(CancellationToken gone, CancellationToken stopping)
    {
        using var end = CancellationTokenSource.CreateLinkedTokenSource(gone, stopping);
        using var handler = new CallHandler(host, news =>
        {
            var bytes = unsent.Tell(news);
            // A listener's first news has everything that matches, and costs as much as the answer to a query. Later news is free, because
            // others cause it.
            var isFirstNews = news.Removed is null;
            if (isFirstNews) Interlocked.Add(ref unpaidBytes, bytes);
        }, CountListenerBytes);
        var sending = SendMessages(end.Token);
        try
        {
            // The time-out for the greeting starts as soon as the connection is open.
            accepted.Expect(bytes: 0);
            Action<int> expect = accepted.Expect;
            var isFirst = true;
            while (true)
            {
                var message = await Wire.Receive(socket, Wire.MaxCallBytesOf(handler.Caller), end.Token, expect);
                accepted.Complete(message?.Length ?? 0);
                if (message is null) break;
                var isValid = await Answer(message, handler, isFirst, end.Token);
                if (!isValid) break;
                // The memory of the answered message is no longer counted.
                accepted.Complete(bytes: 0);
                isFirst = false;
            }
        }
        catch (Exception e) when (e is WebSocketException or OperationCanceledException or IOException or ObjectDisposedException)
        {
            // The game has disconnected, or has broken the protocol.
        }
        unsent.Close();
        await end.CancelAsync();
        await sending;
        foreach (var quota in accepted.Quotas) quota.AddFollowedBytes(-followedBytes);
    }

    /// <summary>Answers a message. Returns false if it is not a call, or if the greeting is missing or repeated.</summary>
    private async Task<bool> Answer(byte[] message, CallHandler handler, bool isFirst, CancellationToken cancel)
    {
        var quotas = accepted.Quotas;
        var enteredQuotas = 0;
        var writes = 0;
        var bytes = (long)message.Length;
        var context = new CallContext(cancel);
        try
        {
            await Enter();
            if (Wire.ReadCall(message) is not { } call) return false;
            var isGreeting = call is Call.Hello;
            if (isGreeting != isFirst) return false;

            var player = handler.Caller.Player ?? "";
            var paths = PathsOf(call);
            if (reservations.Wait(player, paths) is { IsCompleted: false } othersReservation)
            {
                // Other players at this address are served meanwhile. Only the first quota, the player's own, stays occupied: their other
                // connections must wait too, or they would all write as soon as the reservation ends.
                Leave(remaining: 1);
                await othersReservation.WaitAsync(cancel);
                await Enter();
            }

            writes = paths.Count;
            var reply = call switch
            {
                Call.SignIn when !accepted.TryCountSignIn() => Refuse(CloudStatus.Failed, "Too many sign in from this address."),
                Call.Listen { Query.Id: null } when quotas.Any(quota => quota.FollowsTooMuch) =>
                    Refuse(CloudStatus.Refused, "The player's queries follow too much."),
                _ => await handler.Answer(call, context),
            };

            if (isFirst) accepted.SetCaller(handler.Caller);
            var canConflict = call is Call.Commit { Read: not null };
            var hasConflict = reply.ChangedByOthers.Count > 0;
            if (canConflict) conflicts = hasConflict ? conflicts + 1 : 0;
            if (hasConflict && conflicts >= ConflictsBeforeReservation) reservations.Request(player, reply.ChangedByOthers);
            if (paths.Count > 0 && reply.Status == CloudStatus.Done) reservations.Finish(player, paths);
            if (call is Call.Listen or Call.Unlisten) UpdateFollowedBytes(handler.BytesFollowed);
            var sentBytes = unsent.Answer(reply);
            bytes += context.Bytes + sentBytes + Interlocked.Exchange(ref unpaidBytes, 0);
            return true;

            Reply Refuse(CloudStatus status, string reason) => new(status) { Number = call.Number, Reason = reason };
        }
        finally
        {
            Leave(remaining: 0);
        }

        async Task Enter()
        {
            while (enteredQuotas < quotas.Count)
            {
                await quotas[enteredQuotas].Enter(cancel);
                enteredQuotas++;
            }
        }

        void Leave(int remaining)
        {
            while (enteredQuotas > remaining)
            {
                enteredQuotas--;
                quotas[enteredQuotas].Pay(writes, bytes, context.Work);
            }
        }
    }

    private static List<string> PathsOf(Call call) =>
        call is Call.Commit commit ? [.. commit.Writes.OfType<Write>().Select(write => write.Path)] : [];

    private void UpdateFollowedBytes(long bytes)
    {
        foreach (var quota in accepted.Quotas) quota.AddFollowedBytes(bytes - followedBytes);
        followedBytes = bytes;
    }

    private void CountListenerBytes(long change)
    {
        var now = Interlocked.Add(ref listenerBytes, change);
        var before = now - change;
        accepted.AddWaitingBytes(Math.Max(now, BytesOfUsualListeners) - Math.Max(before, BytesOfUsualListeners));
    }

    private async Task SendMessages(CancellationToken cancel)
    {
        try
        {
            // Waits without a cancellation token, and without keeping the last message. Otherwise, each garbage collection would have to
            // move the tokens and messages of all connections.
            while (await unsent.Wait())
            {
                if (unsent.Take() is { } next) await Send(next.Message, next.Bytes, cancel);
            }
        }
        catch (Exception e) when (e is WebSocketException or OperationCanceledException or IOException or ObjectDisposedException)
        {
            socket.Abort();
        }
    }

    private async ValueTask Send(ChunkedBuffer message, long bytes, CancellationToken cancel)
    {
        try
        {
            var remainingBytes = message.Length;
            foreach (var part in message.All)
            {
                remainingBytes -= part.Count;
                await socket.SendAsync(part, WebSocketMessageType.Text, endOfMessage: remainingBytes == 0, cancel);
            }
        }
        finally
        {
            accepted.AddWaitingBytes(-bytes);
        }
    }
}
