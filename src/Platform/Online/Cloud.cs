using Dornapel.Platform.Logging;
using Dornapel.Platform.Time;

namespace Dornapel.Platform.Online;

/// <summary>
/// The documents that players share, as one game sees them, wherever they are stored. Use it only on the game's thread. Answers arrive on
/// that thread too, after the call has returned, so the code after an <c>await</c> may touch the game. Every call ends, and none throws.
/// </summary>
public sealed partial class Cloud : IDisposable
{
    /// <summary>Whether the host can be reached. While it can't, the game keeps trying.</summary>
    public bool IsOnline => isInReach && !IsUnplugged;

    /// <summary>Lets a tester take the game offline.</summary>
    public bool IsUnplugged
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            ResetConnection();
            OnlineChanged?.Invoke();
        }
    }

    /// <summary>Whether the documents are on a server, whose clock is more reliable than this device's.</summary>
    public bool IsRemote => host.IsRemote;

    /// <summary>Whether the game is offline because the server's certificate is not trusted.</summary>
    public bool IsUntrusted => host.IsUntrusted;

    /// <summary>The server's address, if the game is offline because the server offers only http. Otherwise null.</summary>
    public string? AddressWithoutHttps => host.AddressWithoutHttps;

    public event Action? OnlineChanged;

    private const int MaxTries = 40;
    private const double SecondsUntilListeningAgain = 2;

    private readonly ICloudHost host;
    private readonly Clocks clocks;
    private readonly Log log;
    private readonly Keyring keyring;
    private readonly string? staffKey;
    private readonly Dictionary<int, Listener> listeners = [];
    private ActiveConnection? connection;
    private int lastListener;
    private bool isInReach = true;
    private bool isDisposed;

    /// <param name="staffKey">The key by which a server recognises its staff. Only tools have one.</param>
    public Cloud(ICloudHost host, Clocks clocks, Log log, Keyring? keyring = null, string? staffKey = null)
    {
        this.host = host;
        this.clocks = clocks;
        this.log = log;
        this.keyring = keyring ?? new();
        this.staffKey = staffKey;
        if (host.IsRemote) connection = new(this);
    }

    /// <summary>The status Missing means that there is no such document. Any other status but Done is a failure.</summary>
    public Task<Answer<Document>> Read(string path) => Ask(new Call.Find(Query.One(path)), reply => reply.Documents?.FirstOrDefault());

    public Task<Answer<IReadOnlyList<Document>>> Find(Query query) => Ask(new Call.Find(query), reply => reply.Documents);

    /// <summary>
    /// Goes through a whole collection, for staff. Returns false when a read fails or <paramref name="visit"/> returns false.
    /// </summary>
    public async Task<bool> Walk(string collection, Func<Document, Task<bool>> visit)
    {
        string? last = null;
        while (await Find(new(collection) { After = last }) is { Value: { } page })
        {
            if (page.Count == 0) return true;
            foreach (var document in page)
                if (!await visit(document)) return false;
            last = page[^1].Id;
        }
        return false;
    }

    /// <inheritdoc cref="Write.Set"/>
    public Task<CloudStatus> Set(string path, Fields fields) => Commit(Write.Set(path, fields));

    /// <inheritdoc cref="Write.Merge"/>
    public Task<CloudStatus> Merge(string path, Fields fields) => Commit(Write.Merge(path, fields));

    /// <inheritdoc cref="Write.Update"/>
    public Task<CloudStatus> Update(string path, Fields fields) => Commit(Write.Update(path, fields));

    /// <inheritdoc cref="Write.Delete"/>
    public Task<CloudStatus> Delete(string path) => Commit(Write.Delete(path));

    /// <summary>Stores all of the writes or none. One game's calls take effect in the order in which they were made.</summary>
    public async Task<CloudStatus> Commit(params IReadOnlyList<Write> writes) => (await Send(new Call.Commit(writes))).Status;

    /// <summary>
    /// Reads, decides and writes as if nobody else were writing. After a conflict, <paramref name="decide"/> runs again, so it must change
    /// nothing but the transaction. Also returns Done when there was nothing to write.
    /// </summary>
    public async Task<CloudStatus> Change(Func<Transaction, Task> decide)
    {
        var player = PlayerId;
        for (var tries = 0; tries < MaxTries; tries++)
        {
            var transaction = new Transaction(this);
            try
            {
                await decide(transaction);
            }
            catch (Transaction.Broken broken)
            {
                return broken.Status;
            }
            catch (Exception e)
            {
                log.Error("A transaction has thrown an exception", e);
                return CloudStatus.Failed;
            }
            // The change was meant for the player who was signed in when it began.
            if (PlayerId != player) return CloudStatus.Refused;
            // A single read is consistent by itself. Several may show different moments, so the host has to compare their versions.
            if (transaction.Writes.Count == 0 && transaction.Versions.Count < 2) return CloudStatus.Done;
            var status = (await Send(new Call.Commit(transaction.Writes, transaction.Versions))).Status;
            if (status == CloudStatus.Done) transaction.RaiseStored();
            if (status != CloudStatus.Conflict) return status;
        }
        return CloudStatus.Conflict;
    }

    /// <summary>Returns Missing when there is nothing to delete.</summary>
    public Task<CloudStatus> DeleteExisting(string path) => Change(async change =>
    {
        if (await change.Read(path) is null) throw new Transaction.Broken(CloudStatus.Missing);
        change.Delete(path);
    });

    /// <summary>
    /// First reports all matching documents as added (an empty list if there are none), and then every change. Quick changes may arrive
    /// as one.
    /// </summary>
    /// <param name="failed">Called with the status of a failure. Refused ends the listener. After any other status, the listener keeps
    /// trying by itself.</param>
    public Listener Listen(
        Query query, Action<IReadOnlyList<DocumentChange>> changed, Life? life = null, Action<CloudStatus>? failed = null)
    {
        lastListener++;
        var id = lastListener;
        IDisposable? ownership = null;
        var listener = new Listener(query, changed, failed, end: () =>
        {
            if (!listeners.Remove(id)) return;
            ownership?.Dispose();
            connection?.Inner.Send(new Call.Unlisten(id));
        });
        listeners[id] = listener;
        ownership = life?.Own(listener);
        Subscribe(id);
        return listener;
    }

    /// <summary>Follows one document. <paramref name="changed"/> gets null while there is none.</summary>
    public Listener Listen(string path, Action<Document?> changed, Life? life = null, Action<CloudStatus>? failed = null)
    {
        return Listen(Query.One(path), Report, life, failed);

        void Report(IReadOnlyList<DocumentChange> changes)
        {
            var last = changes.LastOrDefault();
            changed(last is null or { Kind: ChangeKind.Removed } ? null : last.Document);
        }
    }

    /// <summary>Returns which of these players are online now. At most 200 can be asked for.</summary>
    public Task<Answer<IReadOnlyList<string>>> Online(IReadOnlyList<string> players) =>
        Ask(new Call.Online(players), reply => reply.Players);

    /// <summary>Returns the time by the host's clock, in UTC.</summary>
    public Task<Answer<DateTime>> Time() => Ask(new Call.About(), reply => reply.Time);

    /// <summary>
    /// Fetches a file that the host offers to everybody, such as "remote-configuration.json" or "LevelData/A/Level7.json".
    /// </summary>
    public Task<Answer<byte[]>> Fetch(string name)
    {
        return clocks.Mailbox.Answer(FetchFromHost());

        Task<Answer<byte[]>> FetchFromHost()
        {
            if (IsUnplugged) return Task.FromResult(new Answer<byte[]>(CloudStatus.Offline));
            var isValid = name.Split('/').All(step => step.Split('.').All(DocumentPath.IsName));
            return isValid ? host.Fetch(name) : Task.FromResult(new Answer<byte[]>(CloudStatus.Refused));
        }
    }

    /// <summary>Call <see cref="Mailbox.Settle"/> first, because writes under way may be lost when the program ends.</summary>
    public void Dispose()
    {
        isDisposed = true;
        listeners.Clear();
        browserSignIn?.Cancel();
        ResetConnection();
    }

    private async Task<Answer<T>> Ask<T>(Call call, Func<Reply, T?> take)
    {
        var reply = await Send(call);
        if (reply.Status != CloudStatus.Done) return new(reply.Status);
        return take(reply) is { } value ? new(CloudStatus.Done, value) : new(CloudStatus.Failed);
    }

    private Task<Reply> Send(Call call)
    {
        var answer = new TaskCompletionSource<Reply>();
        Send(call, answer.SetResult);
        return answer.Task;
    }

    private void Send(Call call, Action<Reply> then)
    {
        Task<Reply> sent;
        if (IsUnplugged || isDisposed)
        {
            sent = Task.FromResult(new Reply(CloudStatus.Offline));
        }
        else
        {
            connection ??= new(this);
            sent = connection.Inner.Send(call);
        }
        var usedConnection = connection;
        clocks.Mailbox.When(sent, ended =>
        {
            var reply = ended.Result;
            if (reply.SessionEnd is { } end && usedConnection == connection) LoseSession(end);
            if (reply.Status == CloudStatus.Refused && !IsExpectedRefusal(call, usedConnection))
                log.Warn($"The cloud has refused: {reply.Reason}");
            then(reply);
        });
    }

    /// <summary>
    /// A player who reconnects may have lost a right meanwhile: their session is over, or their team has removed them. That needs no
    /// warning.
    /// </summary>
    private bool IsExpectedRefusal(Call call, ActiveConnection? usedConnection)
    {
        if (usedConnection is { HasLostSession: true }) return true;
        var isSubscribingAgain = call is Call.Listen listen && listeners.GetValueOrDefault(listen.Listener) is { IsLoaded: true };
        return isSubscribingAgain;
    }

    private void Subscribe(int id)
    {
        if (!listeners.TryGetValue(id, out var listener)) return;
        ActiveConnection? usedConnection = null;
        Send(new Call.Listen(id, listener.Query), reply =>
        {
            // After a success, the documents arrive as news.
            if (reply.Status != CloudStatus.Done && usedConnection == connection) Hear(reply with { Listener = id });
        });
        // Known only now, because sending may have opened the connection. The reply never comes before this line.
        usedConnection = connection;
    }

    private void Hear(Reply news)
    {
        if (!listeners.TryGetValue(news.Listener, out var listener)) return;
        if (news.Status == CloudStatus.Refused) listener.Dispose();
        else if (news.Status == CloudStatus.Failed) clocks.Real.After(SecondsUntilListeningAgain, () => Subscribe(news.Listener));
        try
        {
            if (news.Status == CloudStatus.Done) listener.Hear(news);
            else listener.Failed?.Invoke(news.Status);
        }
        catch (Exception e)
        {
            log.Error($"A listener to {listener.Query.Collection} has thrown an exception", e);
        }
    }

    /// <summary>
    /// Closes the connection. Unless the cloud is unplugged or disposed, all listeners subscribe again through a new one. Each connection
    /// belongs to one player, so another player needs a new one.
    /// </summary>
    private void ResetConnection(Action? beforeSubscribing = null)
    {
        connection?.Inner.Dispose();
        connection = host.IsRemote && !IsUnplugged && !isDisposed ? new(this) : null;
        var earlierListeners = listeners.Keys.ToList();
        beforeSubscribing?.Invoke();
        if (!IsUnplugged) earlierListeners.ForEach(Subscribe);
    }

    private void NoteReach(bool isNowInReach)
    {
        if (isInReach == isNowInReach) return;
        isInReach = isNowInReach;
        OnlineChanged?.Invoke();
    }

    /// <summary>Passes a connection's events on to the game's thread, unless a newer connection has replaced it by then.</summary>
    private sealed class ActiveConnection : ICloudEvents
    {
        public ICloudConnection Inner { get; }

        /// <summary>Whether the session has ended. The host refuses all calls that the game made before noticing.</summary>
        public bool HasLostSession { get; set; }

        private readonly Cloud cloud;

        public ActiveConnection(Cloud cloud)
        {
            this.cloud = cloud;
            Inner = cloud.host.Connect(new(cloud.keyring.SessionAt(cloud.HostName), cloud.staffKey), this);
        }

        public void Connected(Reply greeting, bool isAgain) => Post(() =>
        {
            if (greeting.Account is null && cloud.PlayerId is not null) cloud.LoseSession(greeting.SessionEnd ?? SessionEnd.Over);
            else if (isAgain) cloud.listeners.Keys.ToList().ForEach(cloud.Subscribe);
            cloud.NoteReach(true);
        });

        public void Lost() => Post(() => cloud.NoteReach(false));

        public void Hear(Reply news) => Post(() => cloud.Hear(news));

        private void Post(Action action) => cloud.clocks.Mailbox.Post(() =>
        {
            if (cloud.connection == this) action();
        });
    }
}
