/*
 * Carries calls over one web socket at a time. Send numbers a call, keeps it in pending and waits
 * for its answer. KeepConnected, started by the constructor, goes round the host's addresses; for
 * each connection Converse greets, queues again what is pending, lets Speak send, and hears
 * replies until the socket ends. The lock on pending also guards outgoing, isLost and isClosing. A
 * call leaves pending only through its own Send, and after Dispose the last one to leave ends the
 * loop.
 */
using System.Net.WebSockets;
using System.Security.Cryptography;
using System.Threading.Channels;

namespace Dornapel.Platform.Online;

/// <summary>
/// The line to a server. When it breaks it is made again, and the calls that have no answer yet are sent again in their order;
/// a write carries a receipt, so that it counts once.
/// </summary>
internal sealed class RemoteLink : ICloudLink
{
    private static readonly TimeSpan Heartbeat = TimeSpan.FromSeconds(10);

    private readonly RemoteHost host;
    private readonly Call.Hello hello;
    private readonly ILinkWatcher watcher;
    private readonly SortedDictionary<long, Pending> pending = [];
    private readonly CancellationTokenSource ended = new();
    private Channel<Pending>? outgoing;
    private long lastNumber;
    private bool isLost;
    private bool isClosing;
    private bool isAgain;

    public RemoteLink(RemoteHost host, Call.Hello hello, ILinkWatcher watcher)
    {
        this.host = host;
        this.hello = hello;
        this.watcher = watcher;
        Task.Run(KeepConnected);
    }

    public async Task<Reply> Send(Call call)
    {
        // Given before the call is kept, so that each sending of it carries the same receipt.
        if (call is Call.Commit { Receipt: null } commit) call = commit with { Receipt = Guid.NewGuid() };
        Pending mine;
        lock (pending)
        {
            if (isLost || isClosing) return new(CloudStatus.Offline);
            mine = new(call with { Number = ++lastNumber });
            pending[lastNumber] = mine;
            // With no connection yet, or a channel already completed, nothing is queued here; the
            // call stays in pending until the next Converse queues it.
            outgoing?.Writer.TryWrite(mine);
        }
        // The cast is needed, as SuppressThrowing is not allowed on a task with a result. Running
        // out of patience only leads on to the lines below, which settle the answer.
        await ((Task)mine.Answer.Task).WaitAsync(host.Patience).ConfigureAwait(ConfigureAwaitOptions.SuppressThrowing);
        lock (pending)
        {
            pending.Remove(mine.Call.Number);
            if (isClosing && pending.Count == 0) _ = ended.CancelAsync();
            mine.Answer.TrySetResult(new(isLost ? CloudStatus.Offline : CloudStatus.Failed));
            var reply = mine.Answer.Task.Result;
            // That the last sending came to nothing says nothing of one before it.
            var isOpen = mine.Sendings > (reply.Number == 0 ? 0 : 1) && reply.Status is CloudStatus.Offline or CloudStatus.Failed;
            // A reply made on this side has number 0, and then one sending is enough to leave a
            // write's fate open. Failed from the server is taken as it is after one sending; after
            // two, the first may have counted.
            return call is Call.Commit && isOpen ? new(CloudStatus.Unknown) : reply;
        }
    }

    public void Dispose()
    {
        lock (pending)
        {
            isClosing = true;
            if (pending.Count == 0) _ = ended.CancelAsync();
        }
    }

    private async Task KeepConnected()
    {
        var count = host.Addresses.Count;
        var failures = 0;
        for (var next = RandomNumberGenerator.GetInt32(count); !ended.IsCancellationRequested; next = (next + 1) % count)
        {
            failures = await Converse(host.Addresses[next]) ? 0 : failures + 1;
            isAgain = true;
            // Equal, not greater: the loss is told once, when as many tries in a row have failed
            // as there are addresses, until a greeting sets failures back to 0.
            if (failures == count) Lose();
            // With three addresses, the first two failures go straight on to the next; the third
            // rests 100 to 399 ms and the sixth 200 to 799, if LongestRest allows. After a greeted
            // connection it is 50 to 199.
            if (failures % count != 0) continue;
            // By chance, so that the players of a server that has fallen don't all knock in the same moment.
            var rest = Math.Min(200 << Math.Min(failures / count, 8), (int)host.LongestRest.TotalMilliseconds);
            await Task.Delay(RandomNumberGenerator.GetInt32(rest / 4, rest), ended.Token)
                .ConfigureAwait(ConfigureAwaitOptions.SuppressThrowing);
        }
    }

    private void Lose()
    {
        lock (pending)
        {
            isLost = true;
            // A write that has left waits out its time: the server may be back by then, and say what became of it.
            foreach (var each in pending.Values.Where(each => each.Sendings == 0 || each.Call is not Call.Commit))
                each.Answer.TrySetResult(new(CloudStatus.Offline));
        }
        watcher.Lost();
    }

    /// <summary>Lasts as long as one connection. False when none came about.</summary>
    private async Task<bool> Converse(Uri address)
    {
        using var socket = new ClientWebSocket { Options = { KeepAliveInterval = Heartbeat, KeepAliveTimeout = Heartbeat } };
        var calls = Channel.CreateUnbounded<Pending>(new() { SingleReader = true });
        var wasGreeted = false;
        try
        {
            if (await Greet(socket, address) is not { Status: CloudStatus.Done } greeting) return false;
            wasGreeted = true;
            host.IsUntrusted = false;
            // Under one lock, a call is either in pending by now and queued here, or its Send
            // finds the new channel: none is queued twice or left out, and the sorted numbers keep
            // the order.
            lock (pending)
            {
                outgoing = calls;
                isLost = false;
                foreach (var each in pending.Values) calls.Writer.TryWrite(each);
            }
            watcher.Connected(greeting, isAgain);
            _ = Speak(socket, calls.Reader, Wire.LargestCallOf(new(greeting.Account?.PlayerId, IsStaff: hello.StaffKey is not null)));
            while (Hear(await Wire.Receive(socket, Wire.LargestReply, ended.Token)))
            {
            }
        }
        catch (Exception e)
        {
            if (!ended.IsCancellationRequested) Explain(address, e);
        }
        calls.Writer.Complete();
        return wasGreeted;
    }

    private void Explain(Uri address, Exception e)
    {
        // The flag is read before it is set below, so a run of trust failures warns once; a
        // failure of another kind clears it.
        if (!RemoteHost.IsAboutTrust(e)) host.Log.Debug($"No connection to {address}: {e.Message}");
        else if (!host.IsUntrusted) host.Log.Warn($"No connection to {address}: its certificate is not trusted");
        host.IsUntrusted = RemoteHost.IsAboutTrust(e);
    }

    private async Task<Reply?> Greet(ClientWebSocket socket, Uri address)
    {
        using var patience = CancellationTokenSource.CreateLinkedTokenSource(ended.Token);
        // Connecting, hello and greeting together get half the time that a Send waits, which
        // leaves a waiting call time for another address.
        patience.CancelAfter(host.Patience / 2);
        var door = new UriBuilder(new Uri(address, Wire.Door)) { Scheme = address.Scheme == "https" ? "wss" : "ws" };
        await socket.ConnectAsync(door.Uri, patience.Token);
        await socket.SendAsync(Wire.Pack(hello), WebSocketMessageType.Text, endOfMessage: true, patience.Token);
        return await Wire.Receive(socket, Wire.LargestReply, patience.Token) is { } message ? Wire.ReadReply(message) : null;
    }

    /// <summary>False when the server has closed, or says what is no reply.</summary>
    private bool Hear(byte[]? message)
    {
        if (message is null || Wire.ReadReply(message) is not { } reply) return false;
        // A reply whose call has given up finds nothing in pending and is dropped.
        if (reply.Number == 0) watcher.Hear(reply);
        else lock (pending) pending.GetValueOrDefault(reply.Number)?.Answer.TrySetResult(reply);
        return true;
    }

    private async Task Speak(WebSocket socket, ChannelReader<Pending> calls, int largest)
    {
        try
        {
            await foreach (var each in calls.ReadAllAsync())
            {
                var message = Wire.Pack(each.Call);
                lock (pending)
                {
                    if (message.Length > largest)
                    {
                        each.Answer.TrySetResult(new(CloudStatus.Refused) { Reason = "The call is too large." });
                    }
                    if (each.Answer.Task.IsCompleted) continue;
                    // Counted before the sending, for the server may have got the call even if the
                    // sending then fails.
                    each.Sendings++;
                }
                await socket.SendAsync(message, WebSocketMessageType.Text, endOfMessage: true, CancellationToken.None);
            }
        }
        catch (Exception)
        {
            // Makes the Receive in Converse fail, so that a new connection is made; nobody awaits
            // this task.
            socket.Abort();
        }
    }

    private sealed class Pending(Call call)
    {
        public Call Call => call;
        /// <summary>
        /// Answers are set while the lock is held; this option keeps the rest of Send from running
        /// inside the setter.
        /// </summary>
        public TaskCompletionSource<Reply> Answer { get; } = new(TaskCreationOptions.RunContinuationsAsynchronously);
        public int Sendings { get; set; }
    }
}
