using Dornapel.Platform.Logging;
using Dornapel.Platform.Time;

namespace Dornapel.Platform.Online;

/// <summary>
/// What players share, as one game sees it: documents by path, wherever they are kept. It is used on the game's thread and answers
/// there, never inside the call, so the code after an <c>await</c> may touch the game. Every call ends, and none throws.
/// </summary>
public sealed partial class Cloud : IDisposable
{
    /// <summary>False while no server is in reach. It is looked for again and again.</summary>
    public bool IsOnline => isInReach && !IsUnplugged;

    /// <summary>A tester's hand on the cable.</summary>
    public bool IsUnplugged
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            Reconnect();
            OnlineChanged?.Invoke();
        }
    }

    /// <summary>The documents are on a server, whose clock is worth more than this machine's.</summary>
    public bool IsRemote => host.IsRemote;

    /// <summary>Why it is not online: the server's certificate is not trusted.</summary>
    public bool IsUntrusted => host.IsUntrusted;

    public event Action? OnlineChanged;

    private const int MostTries = 40;
    private const double SecondsUntilListeningAgain = 2;

    private readonly ICloudHost host;
    private readonly Clocks clocks;
    private readonly Log log;
    private readonly Keyring keyring;
    private readonly string? staffKey;
    private readonly Dictionary<int, Listener> listeners = [];
    private Line? line;
    private int lastListener;
    private bool isInReach = true;
    private bool isDisposed;

    /// <param name="staffKey">For tools: what a server has been told to know its staff by.</param>
    public Cloud(ICloudHost host, Clocks clocks, Log log, Keyring? keyring = null, string? staffKey = null)
    {
        this.host = host;
        this.clocks = clocks;
        this.log = log;
        this.keyring = keyring ?? new();
        this.staffKey = staffKey;
        if (host.IsRemote) line = new(this);
    }

    /// <summary>There, missing or failed.</summary>
    public Task<Answer<Document>> Read(string path) => Ask(new Call.Find(Query.One(path)), reply => reply.Documents?.FirstOrDefault());

    public Task<Answer<IReadOnlyList<Document>>> Find(Query query) => Ask(new Call.Find(query), reply => reply.Documents);

    /// <summary>Goes through a whole collection, for staff. False when a read has failed, or <paramref name="visit"/> says so.</summary>
    public async Task<bool> Walk(string collection, Func<Document, Task<bool>> visit)
    {
        for (string? last = null; await Find(new(collection) { After = last }) is { Value: { } some }; last = some[^1].Id)
        {
            if (some.Count == 0) return true;
            foreach (var document in some)
                if (!await visit(document)) return false;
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

    /// <summary>All of the writes or none. One game's calls take effect in the order in which they were made.</summary>
    public async Task<CloudStatus> Commit(params IReadOnlyList<Write> writes) => (await Send(new Call.Commit(writes))).Status;

    /// <summary>
    /// Reads, decides and writes as if nobody else were there. When somebody was, <paramref name="decide"/> runs again, so it must
    /// change nothing but the transaction. Done also when it has decided to write nothing.
    /// </summary>
    public async Task<CloudStatus> Change(Func<Transaction, Task> decide)
    {
        var player = PlayerId;
        for (var tries = 0; tries < MostTries; tries++)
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
                log.Error("A change of documents has stumbled", e);
                return CloudStatus.Failed;
            }
            // Whoever has come or gone meanwhile has not asked for it.
            if (PlayerId != player) return CloudStatus.Refused;
            // What one read has shown was true, but several may be of different moments.
            if (transaction.Writes.Count == 0 && transaction.Versions.Count < 2) return CloudStatus.Done;
            var status = (await Send(new Call.Commit(transaction.Writes, transaction.Versions))).Status;
            if (status == CloudStatus.Done) transaction.RaiseStored();
            if (status != CloudStatus.Conflict) return status;
        }
        return CloudStatus.Conflict;
    }

    /// <summary>Missing when there is nothing to delete.</summary>
    public Task<CloudStatus> DeleteExisting(string path) => Change(async change =>
    {
        if (await change.Read(path) is null) throw new Transaction.Broken(CloudStatus.Missing);
        change.Delete(path);
    });

    /// <summary>
    /// Tells first all that matches, as added, even if that is nothing; then what changes. Quick changes may come as one.
    /// </summary>
    /// <param name="failed">Refused ends the listener. After anything else it goes on trying by itself.</param>
    public Listener Listen(
        Query query, Action<IReadOnlyList<DocumentChange>> changed, Life? life = null, Action<CloudStatus>? failed = null)
    {
        var id = ++lastListener;
        IDisposable? belonging = null;
        var listener = listeners[id] = new(query, changed, failed, () =>
        {
            if (!listeners.Remove(id)) return;
            belonging?.Dispose();
            line?.Link.Send(new Call.Unlisten(id));
        });
        belonging = life?.Own(listener);
        Subscribe(id);
        return listener;
    }

    /// <summary>Follows one document; null while it is missing.</summary>
    public Listener Listen(string path, Action<Document?> changed, Life? life = null, Action<CloudStatus>? failed = null) => Listen(
        Query.One(path), changes => changed(changes is [.., { Kind: not ChangeKind.Removed } last] ? last.Document : null), life, failed);

    /// <summary>Who of these players is online at this moment: 200 at most.</summary>
    public Task<Answer<IReadOnlyList<string>>> Online(IReadOnlyList<string> players) =>
        Ask(new Call.Online(players), reply => reply.Players);

    /// <summary>Universal time by the host's clock.</summary>
    public Task<Answer<DateTime>> Time() => Ask(new Call.About(), reply => reply.Time);

    /// <summary>A file that the host hands out to all, such as "remote-configuration.json" or "LevelData/A/Level7.json".</summary>
    public Task<Answer<byte[]>> Fetch(string name) => clocks.Mailbox.Answer(
        IsUnplugged ? Task.FromResult(new Answer<byte[]>(CloudStatus.Offline))
        : name.Split('/').All(step => step.Split('.').All(DocumentPath.IsName)) ? host.Fetch(name)
        : Task.FromResult(new Answer<byte[]>(CloudStatus.Refused)));

    /// <summary>Writes that are under way go on while the program lasts: settle the mailbox first to be sure of them.</summary>
    public void Dispose()
    {
        isDisposed = true;
        listeners.Clear();
        browsing?.Cancel();
        Reconnect();
    }

    private async Task<Answer<T>> Ask<T>(Call call, Func<Reply, T?> take)
    {
        var reply = await Send(call);
        return reply.Status != CloudStatus.Done ? new(reply.Status)
            : take(reply) is { } value ? new(CloudStatus.Done, value) : new(CloudStatus.Failed);
    }

    private Task<Reply> Send(Call call)
    {
        var answer = new TaskCompletionSource<Reply>();
        Send(call, answer.SetResult);
        return answer.Task;
    }

    private void Send(Call call, Action<Reply> then)
    {
        var sent = IsUnplugged || isDisposed ? Task.FromResult(new Reply(CloudStatus.Offline)) : (line ??= new(this)).Link.Send(call);
        var asked = line;
        clocks.Mailbox.When(sent, ended =>
        {
            if (ended.Result.SessionEnd is { } end && asked == line) LoseSession(end);
            if (ended.Result.Status == CloudStatus.Refused && !IsLostRight(call, asked))
                log.Warn($"The cloud has refused: {ended.Result.Reason}");
            then(ended.Result);
        });
    }

    /// <summary>
    /// Whoever comes back may have lost a right meanwhile: his session is over, or his team has put him out. That is no fault.
    /// </summary>
    private bool IsLostRight(Call call, Line? asked) => asked is { HasLostSession: true }
        || call is Call.Listen again && listeners.GetValueOrDefault(again.Listener) is { IsLoaded: true };

    private void Subscribe(int id)
    {
        if (!listeners.TryGetValue(id, out var listener)) return;
        Line? asked = null;
        Send(new Call.Listen(id, listener.Query), reply =>
        {
            if (reply.Status != CloudStatus.Done && asked == line) Hear(reply with { Listener = id });
        });
        asked = line;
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
            log.Error($"A listener to {listener.Query.Collection} has stumbled", e);
        }
    }

    /// <summary>A link has one caller for good, so another player needs another link.</summary>
    private void Reconnect(Action? meanwhile = null)
    {
        line?.Link.Dispose();
        line = host.IsRemote && !IsUnplugged && !isDisposed ? new(this) : null;
        var earlier = listeners.Keys.ToList();
        meanwhile?.Invoke();
        if (!IsUnplugged) earlier.ForEach(Subscribe);
    }

    private void NoteReach(bool isNowInReach)
    {
        if (isInReach == isNowInReach) return;
        isInReach = isNowInReach;
        OnlineChanged?.Invoke();
    }

    /// <summary>Brings what a link says to the game's thread, unless another link has taken its place by then.</summary>
    private sealed class Line : ILinkWatcher
    {
        public ICloudLink Link { get; }

        /// <summary>What the game has asked before it could know of it is refused.</summary>
        public bool HasLostSession { get; set; }

        private readonly Cloud cloud;

        public Line(Cloud cloud)
        {
            this.cloud = cloud;
            Link = cloud.host.Connect(new(cloud.keyring.SessionAt(cloud.HostName), cloud.staffKey), this);
        }

        public void Connected(Reply greeting, bool isAgain) => Post(() =>
        {
            if (greeting.Account is null && cloud.PlayerId is not null) cloud.LoseSession(greeting.SessionEnd ?? SessionEnd.Over);
            else if (isAgain) cloud.listeners.Keys.ToList().ForEach(cloud.Subscribe);
            cloud.NoteReach(true);
        });

        public void Lost() => Post(() => cloud.NoteReach(false));

        public void Hear(Reply news) => Post(() => cloud.Hear(news));

        private void Post(Action letter) => cloud.clocks.Mailbox.Post(() =>
        {
            if (cloud.line == this) letter();
        });
    }
}
