using System.Net.Security;
using System.Net.WebSockets;
using System.Security.Cryptography;
using System.Threading.Channels;

namespace Dornapel.Platform.Online;

/// <summary>
/// A connection to a server. After it breaks, it is restored, and the calls without an answer are sent again in their order. Each write has
/// a receipt, so that it is stored only once.
/// </summary>
internal sealed class RemoteConnection : ICloudConnection
{
    private const int FirstMaxDelayMilliseconds = 200;

    private static readonly TimeSpan Heartbeat = TimeSpan.FromSeconds(10);

    private readonly RemoteHost host;
    private readonly Call.Hello hello;
    private readonly ICloudEvents watcher;
    private readonly SortedDictionary<long, Pending> pending = [];
    private readonly CancellationTokenSource ended = new();
    private Channel<Pending>? outgoing;
    private long lastNumber;
    private bool isLost;
    private bool isClosing;
    private bool hasTriedBefore;

    public RemoteConnection(RemoteHost host, Call.Hello hello, ICloudEvents watcher)
    {
        this.host = host;
        this.hello = hello;
        this.watcher = watcher;
        Task.Run(KeepConnected);
    }

    public async Task<Reply> Send(Call call)
    {
        if (call is Call.Commit { Receipt: null } commit) call = commit with { Receipt = Guid.NewGuid() };
        Pending sent;
        lock (pending)
        {
            if (isLost || isClosing) return new(CloudStatus.Offline);
            lastNumber++;
            sent = new(call with { Number = lastNumber });
            pending[lastNumber] = sent;
            outgoing?.Writer.TryWrite(sent);
        }
        // Continues after the answer or the time-out.
        await ((Task)sent.Answer.Task).WaitAsync(host.Timeout).ConfigureAwait(ConfigureAwaitOptions.SuppressThrowing);
        lock (pending)
        {
            pending.Remove(sent.Call.Number);
            if (isClosing && pending.Count == 0) _ = ended.CancelAsync();
            var statusWithoutAnswer = isLost ? CloudStatus.Offline : CloudStatus.Failed;
            sent.Answer.TrySetResult(new(statusWithoutAnswer));
            var reply = sent.Answer.Task.Result;
            if (call is not Call.Commit || reply.Status is not (CloudStatus.Offline or CloudStatus.Failed)) return reply;
            // The server reports only how the last attempt failed. An earlier one may have succeeded.
            var hasServerAnswered = reply.Number != 0;
            var unansweredAttempts = hasServerAnswered ? sent.TimesSent - 1 : sent.TimesSent;
            return unansweredAttempts > 0 ? new(CloudStatus.Unknown) : reply;
        }
    }

    /// <summary>Refuses new calls, and ends the connection as soon as no call is waiting for its answer.</summary>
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
        var addressCount = host.Addresses.Count;
        var failures = 0;
        for (var next = RandomNumberGenerator.GetInt32(addressCount); !ended.IsCancellationRequested; next = (next + 1) % addressCount)
        {
            var wasConnected = await HoldConnection(host.Addresses[next]);
            failures = wasConnected ? 0 : failures + 1;
            hasTriedBefore = true;
            if (failures == addressCount) Lose();
            // After a failure, the other addresses are tried without a delay.
            if (failures % addressCount != 0) continue;
            // The delay is random, so that the players of a server that has failed don't all reconnect at the same moment.
            var rounds = failures / addressCount;
            var maxDelay = Math.Min(FirstMaxDelayMilliseconds << Math.Min(rounds, 8), (int)host.MaxReconnectDelay.TotalMilliseconds);
            await Task.Delay(RandomNumberGenerator.GetInt32(maxDelay / 4, maxDelay), ended.Token)
                .ConfigureAwait(ConfigureAwaitOptions.SuppressThrowing);
        }
    }

    private void Lose()
    {
        lock (pending)
        {
            isLost = true;
            // A write that was sent waits for its time-out: the server may be back by then, and know whether it was stored.
            foreach (var call in pending.Values.Where(call => call.TimesSent == 0 || call.Call is not Call.Commit))
                call.Answer.TrySetResult(new(CloudStatus.Offline));
        }
        watcher.Lost();
    }

    /// <summary>Connects to a server, and returns when the connection has ended. Returns false if it was never established.</summary>
    private async Task<bool> HoldConnection(Uri address)
    {
        using var socket = new ClientWebSocket { Options = { KeepAliveInterval = Heartbeat, KeepAliveTimeout = Heartbeat } };
        var calls = Channel.CreateUnbounded<Pending>(new() { SingleReader = true });
        var wasGreeted = false;
        var hasCertificate = false;
        if (address.Scheme == Uri.UriSchemeHttps) socket.Options.RemoteCertificateValidationCallback = (_, _, _, faults) =>
        {
            hasCertificate = true;
            return faults == SslPolicyErrors.None;
        };
        try
        {
            if (await Greet(socket, address) is not { Status: CloudStatus.Done } greeting) return false;
            wasGreeted = true;
            host.IsUntrusted = false;
            host.AddressWithoutHttps = null;
            lock (pending)
            {
                outgoing = calls;
                isLost = false;
                foreach (var call in pending.Values) calls.Writer.TryWrite(call);
            }
            watcher.Connected(greeting, isAgain: hasTriedBefore);
            var caller = new Caller(greeting.Account?.PlayerId, IsStaff: hello.StaffKey is not null);
            _ = SendCalls(socket, calls.Reader, Wire.MaxCallBytesOf(caller));
            bool isOpen;
            do
            {
                var message = await Wire.Receive(socket, Wire.MaxReplyBytes, ended.Token);
                isOpen = Hear(message);
            }
            while (isOpen);
        }
        catch (Exception e)
        {
            if (!ended.IsCancellationRequested) await NoteFailure(address, e, hasCertificate);
        }
        calls.Writer.Complete();
        return wasGreeted;
    }

    private async Task NoteFailure(Uri address, Exception e, bool hasCertificate)
    {
        var isAboutTrust = RemoteHost.IsAboutTrust(e);
        var isUntrusted = isAboutTrust && hasCertificate;
        // A server that has https may also fail before it shows its certificate.
        var withoutHttps = isAboutTrust && !hasCertificate && await host.AnswersHttp(address, ended.Token)
            ? $"{address.Host}:{address.Port}{address.AbsolutePath.TrimEnd('/')}"
            : null;
        if (isUntrusted && !host.IsUntrusted) host.Log.Warn($"No connection to {address}: its certificate is not trusted");
        else if (withoutHttps is not null && withoutHttps != host.AddressWithoutHttps)
        {
            host.Log.Warn($"No connection to {address}: it offers no https. On a network that you trust, "
                + $"use --server {withoutHttps} --allow-http");
        }
        else host.Log.Debug($"No connection to {address}: {e.Message}");
        host.IsUntrusted = isUntrusted;
        host.AddressWithoutHttps = withoutHttps;
    }

    private async Task<Reply?> Greet(ClientWebSocket socket, Uri address)
    {
        using var timeout = CancellationTokenSource.CreateLinkedTokenSource(ended.Token);
        timeout.CancelAfter(host.Timeout / 2);
        var socketAddress = new UriBuilder(new Uri(address, Wire.SocketPath)) { Scheme = address.Scheme == "https" ? "wss" : "ws" };
        await socket.ConnectAsync(socketAddress.Uri, timeout.Token);
        await socket.SendAsync(Wire.Pack(hello), WebSocketMessageType.Text, endOfMessage: true, timeout.Token);
        return await Wire.Receive(socket, Wire.MaxReplyBytes, timeout.Token) is { } message ? Wire.ReadReply(message) : null;
    }

    /// <summary>Returns false when the server has closed the connection, or has sent something that is not a reply.</summary>
    private bool Hear(byte[]? message)
    {
        if (message is null || Wire.ReadReply(message) is not { } reply) return false;
        var isNews = reply.Number == 0;
        if (isNews)
        {
            watcher.Hear(reply);
            return true;
        }
        lock (pending) pending.GetValueOrDefault(reply.Number)?.Answer.TrySetResult(reply);
        return true;
    }

    private async Task SendCalls(WebSocket socket, ChannelReader<Pending> calls, int maxBytes)
    {
        try
        {
            await foreach (var call in calls.ReadAllAsync())
            {
                var message = Wire.Pack(call.Call);
                lock (pending)
                {
                    if (message.Length > maxBytes) call.Answer.TrySetResult(new(CloudStatus.Refused) { Reason = "The call is too large." });
                    if (call.Answer.Task.IsCompleted) continue;
                    call.TimesSent++;
                }
                await socket.SendAsync(message, WebSocketMessageType.Text, endOfMessage: true, CancellationToken.None);
            }
        }
        catch (Exception)
        {
            socket.Abort();
        }
    }

    private sealed class Pending(Call call)
    {
        public Call Call => call;
        public TaskCompletionSource<Reply> Answer { get; } = new(TaskCreationOptions.RunContinuationsAsynchronously);
        public int TimesSent { get; set; }
    }
}
