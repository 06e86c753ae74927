using System.Diagnostics;
using System.Net.WebSockets;
using System.Threading.Channels;

namespace Dornapel.Server;

/// <summary>One game's link, from the server's side. Whatever goes wrong with it ends it, and nothing else.</summary>
internal sealed class Connection(WebSocket socket, Keeper keeper, Limits limits, Doorman.Pass pass)
{
    private const double BytesOfOneCall = 4096;

    private readonly Channel<byte[]> unsent = Channel.CreateUnbounded<byte[]>(new() { SingleReader = true });
    private readonly long began = Stopwatch.GetTimestamp();
    private long unsentBytes;
    private long unpaidBytes;
    private double paidUntil = double.NegativeInfinity;

    public async Task Serve(CancellationToken gone, CancellationToken stopping)
    {
        using var end = CancellationTokenSource.CreateLinkedTokenSource(gone, stopping);
        using var desk = new Desk(keeper, news =>
        {
            // All that a listener matches at its start is fetched like any query's answer; the changes after it are others' doing.
            var bytes = Say(news);
            if (news.Removed is null) Interlocked.Add(ref unpaidBytes, bytes);
        });
        var speaking = Speak(end.Token);
        try
        {
            end.CancelAfter(TimeSpan.FromSeconds(limits.SecondsToAnswer));
            var isFirst = true;
            while (await Wire.Receive(socket, Wire.LargestCall, end.Token) is { } message && Wire.ReadCall(message) is { } call)
            {
                if (isFirst != call is Call.Hello) break;
                if (isFirst) end.CancelAfter(Timeout.InfiniteTimeSpan);
                isFirst = false;
                var reply = call is Call.SignIn && !pass.MaySignIn()
                    ? new(CloudStatus.Failed) { Number = call.Number, Reason = "Too many sign in from this address." }
                    : await desk.Answer(call);
                var bytes = message.Length + desk.BytesBehindWrite + Say(reply) + Interlocked.Exchange(ref unpaidBytes, 0);
                var cost = 1 + ((call as Call.Commit)?.Writes.Count ?? 0) / 4.0 + bytes / BytesOfOneCall;
                if (!desk.Caller.IsStaff) await Pay(cost, end.Token);
            }
        }
        catch (Exception e) when (e is WebSocketException or OperationCanceledException or IOException or ObjectDisposedException)
        {
            // The game has gone, or broken the protocol.
        }
        unsent.Writer.TryComplete();
        await end.CancelAsync();
        await speaking;
    }

    /// <summary>Each call uses up a share of a second. Who is too far ahead of the clock waits, and his calls wait on his side.</summary>
    private Task Pay(double calls, CancellationToken cancel)
    {
        var now = Stopwatch.GetElapsedTime(began).TotalSeconds;
        paidUntil = Math.Max(paidUntil, now - (double)limits.CallsAtOnce / limits.CallsPerSecond) + calls / limits.CallsPerSecond;
        return paidUntil > now ? Task.Delay(TimeSpan.FromSeconds(paidUntil - now), cancel) : Task.CompletedTask;
    }

    private int Say(Reply reply)
    {
        var message = Wire.Pack(reply);
        if (Interlocked.Add(ref unsentBytes, message.Length) <= limits.UnsentBytes) unsent.Writer.TryWrite(message);
        else if (unsent.Writer.TryComplete()) socket.Abort();
        return message.Length;
    }

    private async Task Speak(CancellationToken cancel)
    {
        try
        {
            // It waits with neither a token nor the last message in hand: every collection would have to move those of all links.
            while (await unsent.Reader.WaitToReadAsync(CancellationToken.None))
            {
                if (!unsent.Reader.TryRead(out var message)) continue;
                await socket.SendAsync(message, WebSocketMessageType.Text, endOfMessage: true, cancel);
                Interlocked.Add(ref unsentBytes, -message.Length);
            }
        }
        catch (Exception e) when (e is WebSocketException or OperationCanceledException or IOException or ObjectDisposedException)
        {
            socket.Abort();
        }
    }
}
