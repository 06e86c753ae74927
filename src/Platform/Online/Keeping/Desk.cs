/*
 * Answers the calls of one link, each through Answer, while Serve picks the method by the kind and
 * shape of the call. The first call must be a greeting, which settles who the caller is; what
 * comes later is judged by that. Reads and listeners ask the rules through an Inquiry, and Decide
 * works out a commit wholly on one, without storing anything itself. A listener lives as an
 * Attention that holds its subscriptions to the feeds, whose news may come on other threads. It
 * ends by Unlisten, by the loss of the right to read, or by Dispose.
 */
using System.Collections.Concurrent;

namespace Dornapel.Platform.Online;

/// <summary>Serves one caller of a <see cref="Keeper"/>, one call after the other. Nothing that the caller says is trusted.</summary>
/// <param name="tell">Takes the news for the caller's listeners, on any thread, and must not wait.</param>
/// <param name="hold">Hears how many bytes more the listeners hold, besides the documents that queries share; on any thread, too.</param>
public sealed class Desk(Keeper keeper, Action<Reply> tell, Action<long>? hold = null) : IDisposable
{
    public const int MostListeners = 256;

    /// <summary>Of the listeners, those to more than one document: all that they match is held in memory.</summary>
    public const int MostQueries = 16;

    public const int MostWrites = 200;
    public const int LargestDocument = 256 << 10;

    /// <summary>Of whom one call may ask whether they are online.</summary>
    public const int MostPlayers = 200;

    /// <summary>
    /// Set by the greeting and emptied by Dispose. Signing in or out over this link does not change
    /// it.
    /// </summary>
    public Caller Caller { get; private set; }

    /// <summary>Of the documents that the queries among the listeners follow. Even one that finds nothing counts for something.</summary>
    public long BytesFollowed =>
        listeners.Values.Where(each => each.IsQuery).Sum(each => SmallestQuery + each.Subscriptions.Sum(one => one.Bytes));

    /// <summary>
    /// Counted for each query on top of its documents, so that sixteen that find nothing still come
    /// to 16 × 64 KiB = 1 MiB.
    /// </summary>
    private const int SmallestQuery = 64 << 10;

    // Also one to a document that isn't there. What a list takes beyond the listener is shared by all who listen to it.
    private const int SmallestListener = 3 << 10;
    private const int SmallestListenerToList = 1 << 10;

    /// <summary>Far longer than a game goes on repeating a write.</summary>
    private static readonly TimeSpan ReceiptLife = TimeSpan.FromMinutes(5);

    /// <summary>
    /// Calls add and remove here while Recheck may remove on another thread, so a plain dictionary
    /// would not do.
    /// </summary>
    private readonly ConcurrentDictionary<int, Attention> listeners = new(concurrencyLevel: 1, capacity: 4);
    /// <summary>
    /// Null until a greeting has succeeded, and until then Serve refuses all other calls.
    /// </summary>
    private Call.Hello? hello;
    private UniqueIDManager.Session? session;

    /// <summary>Never throws.</summary>
    public async Task<Reply> Answer(Call call, Errand? errand = null)
    {
        errand ??= new();
        try
        {
            return await Serve(call, errand) with { Number = call.Number };
        }
        catch (Errand.TooMuch)
        {
            return Refuse("That is too much for one call.") with { Number = call.Number };
        }
        catch (OperationCanceledException) when (errand.IsGivenUp)
        {
            // Only a caller who has hung up ends here, without a complaint. A cancellation from
            // elsewhere goes on to the next catch and is reported.
            return new(CloudStatus.Failed) { Number = call.Number };
        }
        catch (Exception e)
        {
            keeper.Complain($"A call to {call.GetType().Name} has failed", e);
            return new(CloudStatus.Failed) { Number = call.Number };
        }
    }

    public void Dispose()
    {
        if (Caller.Player is { } player) keeper.Presence.Leave(player);
        // Emptied so that a second Dispose does not make the player leave twice.
        Caller = default;
        foreach (var listener in listeners.Keys) Forget(listener);
    }

    /// <summary>
    /// The arms are tried in order, and the first two guard the rest: below them hello is set. A
    /// call whose condition fails, such as a commit of 201 writes or a second greeting, drops to
    /// the last arm and is refused.
    /// </summary>
    private async Task<Reply> Serve(Call call, Errand errand) => call switch
    {
        Call.Hello first when hello is null => Enter(await Greet(first)),
        _ when hello is null => Refuse("A link begins with a greeting."),
        Call.Find { Query.IsSound: true } find => await Find(find.Query, errand),
        Call.Commit commit when IsSound(commit) => await keeper.Settle(Caller, inquiry => Decide(commit, inquiry), errand),
        Call.Listen { Query: { IsSound: true, IsSearch: false } } listen => await Listen(listen, errand),
        Call.Unlisten unlisten => Forget(unlisten.Listener),
        Call.SignIn signIn => await keeper.UniqueIDManager.SignIn(signIn, session, errand),
        Call.SignOut => await keeper.UniqueIDManager.SignOut(hello.Session),
        Call.Online { Players.Count: <= MostPlayers } online when online.Players.All(DocumentPath.IsName) =>
            new(CloudStatus.Done) { Players = await keeper.Presence.Among(online.Players, errand) },
        Call.About => new(CloudStatus.Done) { Time = keeper.Now(), Providers = keeper.Tokens?.Providers ?? [] },
        _ => Refuse("The call is not well formed."),
    };

    private Reply Enter(Reply greeting)
    {
        if (Caller.Player is { } player) keeper.Presence.Enter(player);
        return greeting;
    }

    /// <summary>
    /// The field hello is set only after Resume has answered. If that throws, the link counts as
    /// not greeted, and the caller may greet again.
    /// </summary>
    private async Task<Reply> Greet(Call.Hello first)
    {
        (session, var end) = await keeper.UniqueIDManager.Resume(first.Session);
        Caller = new(session?.Player, Secrets.AreSame(first.StaffKey, keeper.StaffKey));
        hello = first;
        return new(CloudStatus.Done) { Account = Caller.Player is { } player ? new(player) : null, SessionEnd = end };
    }

    private async Task<Reply> Find(Query query, Errand errand)
    {
        var inquiry = new Inquiry(keeper.Store, Caller, keeper.Now(), errand);
        // Whoever may not read still gets a glimpse if the rules grant one. Without rules MayRead
        // is true, and Show hands on each document as it is.
        var show = await inquiry.Decide(() => MayRead(query, inquiry)) ? Show : keeper.Rules?.Glimpse(query, Caller);
        if (show is null) return Refuse($"{query.Collection} may not be read in this way.");
        var found = await (query.Path is { } path ? keeper.Store.Read([path], errand)
            : query.IsSearch ? keeper.Parts.Find(query, errand) : keeper.Store.Find(query, errand));
        Document[] shown = [.. found.Select(show).OfType<Document>()];
        // A list silently leaves out what the rules hide. A query for one document has to say why
        // it gives nothing: Missing when the store has none, a refusal when it is there but
        // hidden.
        if (query.Id is null || shown.Length > 0) return new(CloudStatus.Done) { Documents = shown };
        return found.Count == 0 ? new(CloudStatus.Missing) : Refuse($"{query.Path} may not be read.");
    }

    /// <summary>
    /// A commit that has read nothing may leave Read null, and both checks let that pass: the
    /// pattern names null, and null is not false.
    /// </summary>
    private static bool IsSound(Call.Commit commit) => commit.Writes.Count <= MostWrites && commit.Read?.Count is null or <= Query.Most
        && commit.Writes.All(write => write is { IsSound: true }) && commit.Read?.Keys.All(DocumentPath.IsDocument) is not false;

    /// <summary>
    /// Must change nothing but the inquiry, since it may run several times: a path that was not
    /// read yet looks missing, and Inquiry.Decide then drops the reply, fetches the document and
    /// asks again.
    /// </summary>
    private Reply Decide(Call.Commit commit, Inquiry inquiry)
    {
        if (commit.Receipt is { } id)
        {
            var receipt = $"_receipts/{id:N}";
            // A repeated call whose receipt is still there is answered as done and writes nothing
            // twice. The receipt goes into the same inquiry as the writes, to be stored along with
            // them.
            if (inquiry.Before(receipt) is not null) return new(CloudStatus.Done);
            inquiry.Put(receipt, new Fields(), inquiry.Now + ReceiptLife);
        }
        var paths = commit.Writes.Select(write => write.Path).Distinct().ToList();
        var read = commit.Read ?? new Dictionary<string, long>();
        // All are named before any is judged, so that one trip to the store fetches them.
        foreach (var path in paths.Concat(read.Keys)) inquiry.Before(path);
        var end = session is null ? null : UniqueIDManager.EndOf(session, inquiry);
        // His link may have been open all the while.
        if (end is not null) return Refuse("The session has ended.") with { SessionEnd = end };
        // Paths that are only read are judged too, or a conflict would tell that a closed document
        // has changed. ToList lets the rules judge them all before the first closed one is taken,
        // so that they name what they need in one go.
        if (paths.Concat(read.Keys).Where(path => !MayRead(Query.One(path), inquiry)).ToList() is [var closed, ..])
        {
            return Refuse($"{closed} is closed to the caller.");
        }
        // A missing document counts as version 0. So it is a conflict if the caller read 0 and
        // there is one now, and also if he read a version and it has been deleted since.
        var moved = read.Where(each => (inquiry.Before(each.Key)?.Version ?? 0) != each.Value).Select(each => each.Key).ToList();
        if (moved.Count > 0) return new(CloudStatus.Conflict) { Moved = moved };
        foreach (var write in commit.Writes)
        {
            // After includes the earlier writes of this call, so two writes to the same path build
            // on each other.
            var whole = inquiry.After(write.Path);
            if (whole is null && write.Kind == WriteKind.Update) return new(CloudStatus.Missing);
            var after = write.ApplyTo(Show(whole), inquiry.Now);
            // Also when the call has just taken it away, or it would say whether a guess at the hidden part is right.
            if (keeper.Rules is { } rules) after = rules.Complete(whole ?? inquiry.Before(write.Path), after, Caller);
            // Measured with the hidden part put back. Exactly 262,144 bytes still pass, and so
            // does a deletion, where the size is null.
            if (after?.Size > LargestDocument)
            {
                return Refuse($"{write.Path} is too large.");
            }
            inquiry.Put(write.Path, after);
        }
        // Judged when all writes are in, so that the rules see the outcome and no state halfway.
        var refusals = paths.Select(path => (Path: path, Reason: keeper.Rules?.Refusal(path, inquiry))).ToList();
        if (refusals.Find(each => each.Reason is not null) is { Reason: { } why, Path: var refused })
            return Refuse($"{refused} may not be written so ({why}).");
        // Comes after the refusals, so these changes are not judged as the caller's own. ToList
        // ends the rules' reading before the first Put changes what they read.
        foreach (var write in paths.SelectMany(path => keeper.Rules?.MakeRoom(path, inquiry) ?? []).ToList())
        {
            if (inquiry.After(write.Path) is { } there)
                inquiry.Put(write.Path, keeper.Rules!.Complete(there, write.ApplyTo(there, inquiry.Now), Caller));
        }
        if (commit.DeletesPlayer && Caller.Player is { } player) UniqueIDManager.Delete(player, inquiry);
        return new(CloudStatus.Done);
    }

    private async Task<Reply> Listen(Call.Listen call, Errand errand)
    {
        // A number that is used again replaces its listener, and the old one no longer counts
        // towards the limits below.
        Forget(call.Listener);
        var isQuery = call.Query.Id is null;
        if (listeners.Count >= MostListeners || (isQuery && listeners.Values.Count(each => each.IsQuery) >= MostQueries))
        {
            return Refuse("There are too many listeners.");
        }
        var inquiry = new Inquiry(keeper.Store, Caller, keeper.Now(), errand);
        if (!await inquiry.Decide(() => MayRead(call.Query, inquiry)))
        {
            return Refuse($"{call.Query.Collection} may not be listened to in this way.");
        }

        // Entered before anything is subscribed, since the first news may already lead Recheck to
        // remove it.
        var attention = listeners[call.Listener] = new(isQuery, hold);
        // What was looked at stays with the listener, to be compared.
        var ground = (isQuery ? SmallestListenerToList : SmallestListener)
            + inquiry.LookedAt.Sum(path => (long)(inquiry.Before(path)?.Size ?? 0));
        // For one document, with a right that hangs on another of 2,000 bytes, this is 3,072 +
        // 2,000 = 5,072.
        attention.Weigh(ground);
        // The right to listen may hang on other documents, and ends with them: who leaves a team hears no more of its chat.
        var subscriptions = inquiry.LookedAt.Select(path => keeper.Feeds.Subscribe(Query.One(path), (changed, removed) =>
        {
            // Null when the document is gone. The first news leads to a recheck only if its
            // version is not the one that the decision saw, which catches a change in between;
            // later news does so in any case.
            var now = changed.FirstOrDefault();
            if (removed is not null || now?.Version != inquiry.Before(path)?.Version) _ = Recheck(call, attention, path, now);
        }, errand)).Append(keeper.Feeds.Subscribe(call.Query, (changed, removed) =>
        {
            // News of one document brings the whole of it, so it is weighed anew each time. News
            // of a list brings only the changes, so a list is weighed below, once it has begun.
            if (!isQuery) attention.Weigh(ground + changed.Sum(document => (long)document.Size));
            Tell(call, attention, changed, removed);
        }, errand)).ToList();
        // An End that came before this line had no subscriptions to dispose, which is why HasEnded
        // is looked at afterwards.
        attention.Subscriptions = subscriptions;
        if ((await Task.WhenAll(subscriptions.Select(each => each.Begun.Task))).All(hasBegun => hasBegun) && !attention.HasEnded)
        {
            // The last subscription is the one to the query itself; those before it watch what the
            // right hangs on.
            if (isQuery) attention.Weigh(ground + subscriptions[^1].BytesOfList);
            return new(CloudStatus.Done);
        }
        var status = attention.HasEnded ? CloudStatus.Refused : CloudStatus.Failed;
        Forget(call.Listener);
        // Forget finds nothing if Recheck has already removed the listener, and the subscriptions
        // would then stay open.
        attention.End();
        return new(status);
    }

    private void Tell(Call.Listen call, Attention attention, IReadOnlyList<Document> changed, IReadOnlyList<string>? removed)
    {
        if (attention.HasEnded) return;
        Document[] shown = [.. changed.Select(Show).OfType<Document>()];
        // What the caller may no longer see has to vanish for him: if a and b have changed and b
        // is now hidden, b is told as removed. The first news keeps its null, as nothing was shown
        // before.
        if (removed is not null && shown.Length < changed.Count) removed = [.. removed, .. PathsOf(changed).Except(PathsOf(shown))];
        tell(new(CloudStatus.Done) { Listener = call.Listener, Documents = shown, Removed = removed });

        static IEnumerable<string> PathsOf(IEnumerable<Document> documents) => documents.Select(document => document.Path);
    }

    /// <param name="now">What has changed, as it is told: however many listen, the store is not asked for each of them.</param>
    private async Task Recheck(Call.Listen call, Attention attention, string path, Document? now)
    {
        if (attention.HasEnded) return;
        var status = CloudStatus.Refused;
        try
        {
            var inquiry = new Inquiry(keeper.Store, Caller, keeper.Now(), new());
            inquiry.Know(path, now);
            if (await inquiry.Decide(() => MayRead(call.Query, inquiry))) return;
        }
        catch (Exception e)
        {
            keeper.Complain("A listener's right can't be checked", e);
            // A right that can't be checked ends the listener too, but the caller learns that it
            // was a failure and no refusal.
            status = CloudStatus.Failed;
        }
        attention.End();
        // Removes the entry only if the number still belongs to this attention. A newer listener
        // of that number stays, and of several rechecks at once only one tells the end.
        if (listeners.TryRemove(new(call.Listener, attention))) tell(new(status) { Listener = call.Listener });
    }

    /// <summary>
    /// Answers Done even if there is no such listener, so it may be called twice.
    /// </summary>
    private Reply Forget(int listener)
    {
        if (listeners.TryRemove(listener, out var attention)) attention.End();
        return new(CloudStatus.Done);
    }

    private bool MayRead(Query query, Inquiry inquiry) => keeper.Rules?.MayRead(query, inquiry) ?? true;

    private Document? Show(Document? document) =>
        document is not null && keeper.Rules is { } rules ? rules.Show(document, Caller) : document;

    private static Reply Refuse(string reason) => new(CloudStatus.Refused) { Reason = reason };

    private sealed class Attention(bool isQuery, Action<long>? hold)
    {
        private readonly Lock gate = new();
        private long weight;

        public bool IsQuery => isQuery;

        public IReadOnlyList<Feeds.Subscription> Subscriptions { get; set; } = [];

        public bool HasEnded { get; private set; }

        /// <summary>
        /// Reports only the difference: after 5,072, a weight of 5,572 tells hold 500, and the end
        /// tells it -5,572. What is reported for a listener thus adds up to zero.
        /// </summary>
        public void Weigh(long bytes)
        {
            long more;
            lock (gate)
            {
                if (HasEnded) bytes = 0;
                more = bytes - weight;
                weight = bytes;
            }
            if (more != 0) hold?.Invoke(more);
        }

        public void End()
        {
            // Set before the weighing, so that news which still arrives is weighed as zero. A
            // second End reports nothing more.
            HasEnded = true;
            Weigh(0);
            foreach (var subscription in Subscriptions) subscription.Dispose();
        }
    }
}
