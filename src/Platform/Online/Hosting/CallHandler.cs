using System.Collections.Concurrent;

namespace Dornapel.Platform.Online;

/// <summary>
/// Answers the calls of one caller of a <see cref="LocalHost"/>, one after another. Nothing that the caller sends is trusted.
/// </summary>
/// <param name="sendNews">Receives the news for the caller's listeners. Called on any thread, and must not wait.</param>
/// <param name="countMemory">
/// Receives the number of bytes by which the memory of the listeners has grown, or a negative number if it has shrunk. Documents that
/// queries share don't count. Called on any thread.
/// </param>
public sealed class CallHandler(LocalHost host, Action<Reply> sendNews, Action<long>? countMemory = null) : IDisposable
{
    public const int MaxListeners = 256;

    /// <summary>
    /// The maximum number of listeners that follow a query instead of one document. All matching documents are held in memory.
    /// </summary>
    public const int MaxQueries = 16;

    public const int MaxWrites = 200;
    public const int MaxDocumentBytes = 256 << 10;

    /// <summary>The maximum number of players in a call that asks who is online.</summary>
    public const int MaxPlayers = 200;

    public Caller Caller { get; private set; }

    /// <summary>
    /// The size of the documents that the caller's queries follow. Each query adds a fixed amount, even if it finds nothing.
    /// </summary>
    public long BytesFollowed => listeners.Values
        .Where(listener => listener.IsQuery)
        .Sum(listener => BytesPerQuery + listener.Subscriptions.Sum(subscription => subscription.Bytes));

    private const int BytesPerQuery = 64 << 10;

    // The memory of a listener besides its documents. For a query, BytesOfList is added.
    private const int DocumentListenerBytes = 3 << 10;
    private const int QueryListenerBytes = 1 << 10;

    /// <summary>
    /// The time for which a commit's receipt is stored, to recognise repetitions. Games stop repeating a commit much sooner.
    /// </summary>
    private static readonly TimeSpan ReceiptLife = TimeSpan.FromMinutes(5);

    private readonly ConcurrentDictionary<int, ActiveListener> listeners = new(concurrencyLevel: 1, capacity: 4);
    private Call.Hello? hello;
    private UniqueIDManager.Session? session;

    /// <summary>Answers a call. Never throws.</summary>
    public async Task<Reply> Answer(Call call, CallContext? context = null)
    {
        context ??= new();
        try
        {
            return await Serve(call, context) with { Number = call.Number };
        }
        catch (CallContext.TooMuch)
        {
            return Refuse("That is too much for one call.") with { Number = call.Number };
        }
        catch (OperationCanceledException) when (context.IsCancelled)
        {
            return new(CloudStatus.Failed) { Number = call.Number };
        }
        catch (Exception e)
        {
            host.LogFailure($"A call to {call.GetType().Name} has failed", e);
            return new(CloudStatus.Failed) { Number = call.Number };
        }
    }

    public void Dispose()
    {
        if (Caller.Player is { } player) host.Presence.Leave(player);
        Caller = default;
        foreach (var listener in listeners.Keys) Forget(listener);
    }

    private async Task<Reply> Serve(Call call, CallContext context) => call switch
    {
        Call.Hello first when hello is null => await Greet(first),
        _ when hello is null => Refuse("A connection begins with a greeting."),
        Call.Find { Query.IsWellFormed: true } find => await Find(find.Query, context),
        Call.Commit commit when IsWellFormed(commit) =>
            await host.RunTransaction(Caller, transaction => Decide(commit, transaction), context),
        Call.Listen { Query: { IsWellFormed: true, IsSearch: false } } listen => await Listen(listen, context),
        Call.Unlisten unlisten => Forget(unlisten.Listener),
        Call.SignIn signIn => await host.UniqueIDManager.SignIn(signIn, session, context),
        Call.SignOut => await host.UniqueIDManager.SignOut(hello.Session),
        Call.Online { Players.Count: <= MaxPlayers } online when online.Players.All(DocumentPath.IsName) =>
            new(CloudStatus.Done) { Players = await host.Presence.FindOnline(online.Players, context) },
        Call.About => new(CloudStatus.Done) { Time = host.Now(), Providers = host.Tokens?.Providers ?? [] },
        _ => Refuse("The call is not well formed."),
    };

    private async Task<Reply> Greet(Call.Hello first)
    {
        (session, var end) = await host.UniqueIDManager.Resume(first.Session);
        Caller = new(session?.Player, Secrets.AreSame(first.StaffKey, host.StaffKey));
        hello = first;
        var player = Caller.Player;
        if (player is not null) host.Presence.Enter(player);
        return new(CloudStatus.Done) { Account = player is not null ? new(player) : null, SessionEnd = end };
    }

    private async Task<Reply> Find(Query query, CallContext context)
    {
        var transaction = new DocumentTransaction(host.Store, Caller, host.Now(), context);
        var mayRead = await transaction.Decide(() => MayRead(query, transaction));
        Func<Document, Document?>? view = mayRead ? Show : host.Rules?.OutsiderView(query, Caller);
        if (view is null) return Refuse($"{query.Collection} may not be read in this way.");
        var found = await (query.Path is { } path ? host.Store.Read([path], context)
            : query.IsSearch ? host.SubstringIndex.Find(query, context)
            : host.Store.Find(query, context));
        Document[] shown = [.. found.Select(view).OfType<Document>()];
        if (query.Id is null || shown.Length > 0) return new(CloudStatus.Done) { Documents = shown };
        return found.Count == 0 ? new(CloudStatus.Missing) : Refuse($"{query.Path} may not be read.");
    }

    private static bool IsWellFormed(Call.Commit commit)
    {
        if (commit.Writes.Count > MaxWrites || !commit.Writes.All(write => write is { IsWellFormed: true })) return false;
        return commit.Read is null || (commit.Read.Count <= Query.MaxLimit && commit.Read.Keys.All(DocumentPath.IsDocument));
    }

    private Reply Decide(Call.Commit commit, DocumentTransaction transaction)
    {
        if (commit.Receipt is { } id)
        {
            var receipt = $"_receipts/{id:N}";
            if (transaction.Before(receipt) is not null) return new(CloudStatus.Done);
            transaction.Put(receipt, new Fields(), transaction.Now + ReceiptLife);
        }

        var paths = commit.Writes.Select(write => write.Path).Distinct().ToList();
        var expectedVersions = commit.Read ?? new Dictionary<string, long>();
        // All documents are requested before any is checked, so that one request to the store reads them all.
        foreach (var path in paths.Concat(expectedVersions.Keys)) transaction.Before(path);

        var end = session is null ? null : UniqueIDManager.EndOf(session, transaction);
        // The session may have ended while the connection stayed open.
        if (end is not null) return Refuse("The session has ended.") with { SessionEnd = end };
        var closed = paths.Concat(expectedVersions.Keys).Where(path => !MayRead(Query.One(path), transaction)).ToList();
        if (closed.Count > 0) return Refuse($"{closed[0]} is closed to the caller.");
        var changed = expectedVersions.Where(expected => (transaction.Before(expected.Key)?.Version ?? 0) != expected.Value)
            .Select(expected => expected.Key).ToList();
        if (changed.Count > 0) return new(CloudStatus.Conflict) { ChangedByOthers = changed };

        foreach (var write in commit.Writes)
        {
            var whole = transaction.After(write.Path);
            if (whole is null && write.Kind == WriteKind.Update) return new(CloudStatus.Missing);
            var after = write.ApplyTo(Show(whole), transaction.Now);
            // Puts back what Show has hidden, even if this call deletes the document and creates it again. Otherwise a caller could create
            // it with a guess at the hidden part, and learn from the reply whether it is right.
            if (host.Rules is { } rules) after = rules.Complete(whole ?? transaction.Before(write.Path), after, Caller);
            if (after?.Size > MaxDocumentBytes) return Refuse($"{write.Path} is too large.");
            transaction.Put(write.Path, after);
        }

        var reasons = paths.Select(path => (Path: path, Refusal: host.Rules?.Refusal(path, transaction))).ToList();
        var refused = reasons.Find(reason => reason.Refusal is not null);
        if (refused.Refusal is not null) return Refuse($"{refused.Path} may not be written so ({refused.Refusal}).");

        var cleanups = paths.SelectMany(path => host.Rules?.MakeRoom(path, transaction) ?? []).ToList();
        foreach (var write in cleanups)
        {
            if (transaction.After(write.Path) is { } existing)
                transaction.Put(write.Path, host.Rules!.Complete(existing, write.ApplyTo(existing, transaction.Now), Caller));
        }
        if (commit.DeletesPlayer && Caller.Player is { } player) UniqueIDManager.Delete(player, transaction);
        return new(CloudStatus.Done);
    }

    private async Task<Reply> Listen(Call.Listen call, CallContext context)
    {
        Forget(call.Listener);
        var isQuery = call.Query.Id is null;
        if (listeners.Count >= MaxListeners || (isQuery && listeners.Values.Count(each => each.IsQuery) >= MaxQueries))
        {
            return Refuse("There are too many listeners.");
        }
        var transaction = new DocumentTransaction(host.Store, Caller, host.Now(), context);
        if (!await transaction.Decide(() => MayRead(call.Query, transaction)))
        {
            return Refuse($"{call.Query.Collection} may not be listened to in this way.");
        }

        var active = new ActiveListener(isQuery, countMemory);
        listeners[call.Listener] = active;
        // The listener also keeps the documents on which its right to read depends.
        var ownBytes = (isQuery ? QueryListenerBytes : DocumentListenerBytes)
            + transaction.ReadPaths.Sum(path => (long)(transaction.Before(path)?.Size ?? 0));
        active.SetMemory(ownBytes);
        var mainSubscription = host.Notifier.Subscribe(call.Query, (changed, removed) =>
        {
            if (!isQuery) active.SetMemory(ownBytes + changed.Sum(document => (long)document.Size));
            Tell(call, active, changed, removed);
        }, context);
        // The right to listen may depend on other documents: a player who leaves a team no longer gets its chat.
        var subscriptions = new List<ChangeNotifier.Subscription>();
        foreach (var path in transaction.ReadPaths)
        {
            subscriptions.Add(host.Notifier.Subscribe(Query.One(path), (changed, removed) =>
            {
                var current = changed.FirstOrDefault();
                var isFirstNews = removed is null;
                if (!isFirstNews || current?.Version != transaction.Before(path)?.Version) _ = Recheck(call, active, path, current);
            }, context));
        }
        subscriptions.Add(mainSubscription);
        active.Subscriptions = subscriptions;

        var begun = await Task.WhenAll(subscriptions.Select(subscription => subscription.Begun.Task));
        if (begun.All(hasBegun => hasBegun) && !active.HasEnded)
        {
            if (isQuery) active.SetMemory(ownBytes + mainSubscription.BytesOfList);
            return new(CloudStatus.Done);
        }
        var status = active.HasEnded ? CloudStatus.Refused : CloudStatus.Failed;
        Forget(call.Listener);
        // If Recheck ended the listener before it had its subscriptions, this ends them too.
        active.End();
        return new(status);
    }

    private void Tell(Call.Listen call, ActiveListener active, IReadOnlyList<Document> changed, IReadOnlyList<string>? removed)
    {
        if (active.HasEnded) return;
        Document[] shown = [.. changed.Select(Show).OfType<Document>()];
        // A document that the caller may no longer see counts as removed.
        if (removed is not null && shown.Length < changed.Count) removed = [.. removed, .. PathsOf(changed).Except(PathsOf(shown))];
        sendNews(new(CloudStatus.Done) { Listener = call.Listener, Documents = shown, Removed = removed });

        static IEnumerable<string> PathsOf(IEnumerable<Document> documents) => documents.Select(document => document.Path);
    }

    /// <summary>Ends a listener whose caller has lost the right to read.</summary>
    /// <param name="current">The changed document, as the listener got it, so that the store isn't asked again for each listener.</param>
    private async Task Recheck(Call.Listen call, ActiveListener active, string path, Document? current)
    {
        if (active.HasEnded) return;
        var status = CloudStatus.Refused;
        try
        {
            var transaction = new DocumentTransaction(host.Store, Caller, host.Now(), new());
            transaction.Know(path, current);
            if (await transaction.Decide(() => MayRead(call.Query, transaction))) return;
        }
        catch (Exception e)
        {
            host.LogFailure("A listener's right can't be checked", e);
            status = CloudStatus.Failed;
        }
        active.End();
        if (listeners.TryRemove(new(call.Listener, active))) sendNews(new(status) { Listener = call.Listener });
    }

    private Reply Forget(int listener)
    {
        if (listeners.TryRemove(listener, out var active)) active.End();
        return new(CloudStatus.Done);
    }

    private bool MayRead(Query query, DocumentTransaction transaction) => host.Rules?.MayRead(query, transaction) ?? true;

    private Document? Show(Document? document) =>
        document is not null && host.Rules is { } rules ? rules.Show(document, Caller) : document;

    private static Reply Refuse(string reason) => new(CloudStatus.Refused) { Reason = reason };

    private sealed class ActiveListener(bool isQuery, Action<long>? countMemory)
    {
        private readonly Lock gate = new();
        private long memory;

        public bool IsQuery => isQuery;

        public IReadOnlyList<ChangeNotifier.Subscription> Subscriptions { get; set; } = [];

        public bool HasEnded { get; private set; }

        public void SetMemory(long bytes)
        {
            long difference;
            lock (gate)
            {
                if (HasEnded) bytes = 0;
                difference = bytes - memory;
                memory = bytes;
            }
            if (difference != 0) countMemory?.Invoke(difference);
        }

        public void End()
        {
            HasEnded = true;
            SetMemory(0);
            foreach (var subscription in Subscriptions) subscription.Dispose();
        }
    }
}
