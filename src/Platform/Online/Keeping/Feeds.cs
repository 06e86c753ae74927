/*
 * Subscriptions, their ends, the store's changes and late news all go through Give, which notes
 * them in the next round of the collection's feed. If no round is being played, Give starts Work,
 * which has Play fetch and tell one round after the other until none is left. The lock on feeds
 * guards the dictionary, Present and Next of each feed, and a round while it gathers. Once a round
 * is Present nothing is added to it, so Work goes through it without the lock. A feed begins with
 * a subscription and goes when it has neither watches nor a further round.
 */
using Dornapel.Platform.Logging;

namespace Dornapel.Platform.Online;

/// <summary>
/// Turns a store's "this path has changed" into news for listeners. Each collection has a feed that works in rounds: it reads
/// what has changed once, however many listen, and what changes meanwhile waits for the next round. So news never goes back in time.
/// </summary>
internal sealed class Feeds
{
    /// <param name="removed">Null the first time, when <paramref name="changed"/> is all that matches.</param>
    public delegate void Hearer(IReadOnlyList<Document> changed, IReadOnlyList<string>? removed);

    /// <summary>Quick changes of a list are told together.</summary>
    public bool IsPaced { get; set; }

    private static readonly TimeSpan RestAfterFailure = TimeSpan.FromSeconds(1);

    private readonly IDocumentStore store;
    private readonly Log log;
    private readonly Dictionary<string, Feed> feeds = [];

    public Feeds(IDocumentStore store, Log log)
    {
        this.store = store;
        this.log = log;
        store.Changed += Note;
    }

    /// <param name="errand">The call that asks for it.</param>
    public Subscription Subscribe(Query query, Hearer hear, Errand errand)
    {
        var subscription = new Subscription(this, query, hear, errand);
        Give(query.Collection, work => work.Joining.Add(subscription), opens: true);
        return subscription;
    }

    /// <summary>Ends when the listeners have heard what is known of these paths now.</summary>
    public Task Told(IEnumerable<string> paths)
    {
        // What was noted last is in the next round if there is one, else in the present one. Where
        // there is no feed, nobody has to be waited for.
        lock (feeds)
        {
            var concerned = paths.Select(path => feeds.GetValueOrDefault(DocumentPath.CollectionOf(path)));
            return Task.WhenAll(concerned.Select(feed => (feed?.Next ?? feed?.Present)?.Over.Task ?? Task.CompletedTask).ToList());
        }
    }

    private void Note(IReadOnlyList<string>? paths)
    {
        if (paths is not null)
        {
            foreach (var group in paths.GroupBy(DocumentPath.CollectionOf)) Give(group.Key, work => work.Changed.UnionWith(group));
            return;
        }
        // Copied first, since Work may remove a feed while Give is called for the others.
        string[] all;
        lock (feeds) all = [.. feeds.Keys];
        foreach (var collection in all) Give(collection, work => work.IsAllStale = true);
    }

    /// <summary>
    /// The action runs under the lock and should only note something in the round. Unless opens is
    /// set, what concerns a collection without a feed is dropped, as nobody listens there.
    /// </summary>
    private void Give(string collection, Action<Round> add, bool opens = false)
    {
        Feed? feed;
        lock (feeds)
        {
            if (!feeds.TryGetValue(collection, out feed))
            {
                if (!opens) return;
                feeds[collection] = feed = new();
            }
            add(feed.Next ??= new());
            // A Work is already busy with this feed and takes up Next after its round.
            if (feed.Present is not null) return;
            feed.Present = feed.Next;
            feed.Next = null;
        }
        // Outside the lock, because Work runs on this very thread until it first has to wait.
        _ = Work(collection, feed);
    }

    private async Task Work(string collection, Feed feed)
    {
        for (var round = feed.Present; round is not null;)
        {
            var hasFailed = false;
            try
            {
                await Play(feed, round);
            }
            catch (Exception e)
            {
                hasFailed = true;
                if (e is not (ObjectDisposedException or StoreException)) log.Error($"The listeners of {collection} must wait", e);
                foreach (var subscription in round.Joining) subscription.Begun.TrySetResult(false);
                lock (feeds)
                {
                    // A failed round may have told only a part, so the next one reads everything
                    // anew. A disposed store does not come back, so nothing is tried again.
                    if (e is not ObjectDisposedException && feed.Watches.Count > 0) (feed.Next ??= new()).IsAllStale = true;
                }
            }
            // Also after a failure, or Told would wait forever.
            round.Over.SetResult();
            // Present stays set during the rest, so that news gathers in Next and no second Work
            // starts.
            if (hasFailed) await Task.Delay(RestAfterFailure, TimeProvider.System);
            lock (feeds)
            {
                // The next round is taken and an idle feed removed under one lock, or something
                // given in between would land in a feed that nobody works on.
                round = feed.Present = feed.Next;
                feed.Next = null;
                if (round is null && feed.Watches.Count == 0) feeds.Remove(collection);
            }
        }
    }

    private async Task Play(Feed feed, Round round)
    {
        // Whoever joined and left before this round is unknown to Drop, and is passed over below
        // because Dispose sets HasEnded first.
        foreach (var subscription in round.Leaving) feed.Drop(subscription);
        foreach (var watch in round.Late) watch.TellLate();
        var joined = round.Joining.Where(each => !each.HasEnded)
            .Select(each => (Subscription: each, Watch: feed.Take(each, IsPaced ? TellLater : null))).ToList();
        // Who joins a watch that is already loaded causes no trip to the store.
        var stale = round.IsAllStale
            ? [.. feed.Watches.Values] : joined.Select(each => each.Watch).Where(watch => !watch.IsLoaded).ToHashSet();

        // Any change may concern a query; without queries, only the paths that are watched
        // themselves are read.
        var paths = round.Changed.Where(path => feed.Queries.Count > 0 || feed.Watches.ContainsKey(path))
            .Concat(stale.Select(watch => watch.Query.Path).OfType<string>()).ToHashSet();
        var fresh = paths.Count == 0 ? [] : (await store.Read(paths)).ToDictionary(document => document.Path);
        // A path that was read but is not among the fresh is gone, and its watch becomes empty.
        foreach (var path in paths) feed.Watches.GetValueOrDefault(path)?.Become(fresh.TryGetValue(path, out var one) ? [one] : []);
        // Follow is asked only of watches that are not stale. Where it answers false, the query is
        // put to the store again.
        var toFind = feed.Queries.Where(watch => stale.Contains(watch) || !watch.Follow(paths, fresh)).ToList();
        // Twenty queries are found in groups of 8, 8 and 4, so that no more than eight run at
        // once.
        foreach (var some in toFind.Chunk(8))
        {
            // Counts for the first who joined the watch in this round, or for no call if nobody
            // did.
            var finding = some.Select(watch => store.Find(watch.Search, joined.Find(each => each.Watch == watch).Subscription?.Errand));
            foreach (var (watch, found) in some.Zip(await Task.WhenAll(finding))) watch.Become(found);
        }
        foreach (var (subscription, watch) in joined) watch.Welcome(subscription);
        // Also for those who have ended meanwhile, so that nobody waits for them in vain.
        foreach (var subscription in round.Joining) subscription.Begun.TrySetResult(true);
    }

    /// <summary>
    /// Late news goes through a round as well, so that it is never told while another round is at
    /// work on the watch.
    /// </summary>
    private void TellLater(Watch watch, TimeSpan wait) => Task.Delay(wait, TimeProvider.System)
        .ContinueWith(_ => Give(watch.Query.Collection, work => work.Late.Add(watch)), TaskScheduler.Default);

    public sealed class Subscription(Feeds feeds, Query query, Hearer hear, Errand errand) : IDisposable
    {
        public Query Query => query;

        public Hearer Hear => hear;

        public Errand Errand => errand;

        /// <summary>Of the documents that are held for it, also if others share them.</summary>
        public long Bytes => Watch?.Bytes ?? 0;

        public long BytesOfList => Watch?.BytesOfList ?? 0;

        public Watch? Watch { private get; set; }

        /// <summary>True when the first news has been told, false when the store has failed.</summary>
        public TaskCompletionSource<bool> Begun { get; } = new();

        public bool HasEnded { get; private set; }

        public void Dispose()
        {
            HasEnded = true;
            feeds.Give(query.Collection, work => work.Leaving.Add(this));
        }
    }

    private sealed class Round
    {
        public HashSet<string> Changed { get; } = [];
        public List<Subscription> Joining { get; } = [];
        public List<Subscription> Leaving { get; } = [];
        public List<Watch> Late { get; } = [];
        public bool IsAllStale { get; set; }
        public TaskCompletionSource Over { get; } = new(TaskCreationOptions.RunContinuationsAsynchronously);
    }

    private sealed class Feed
    {
        /// <summary>
        /// Not null as long as a Work runs for this feed.
        /// </summary>
        public Round? Present { get; set; }
        public Round? Next { get; set; }

        /// <summary>By what the query reads as: for one document, its path.</summary>
        public Dictionary<string, Watch> Watches { get; } = [];

        /// <summary>The watches that any document of the collection may concern.</summary>
        public HashSet<Watch> Queries { get; } = [];

        private readonly Shelf shelf = new();

        public Watch Take(Subscription subscription, Action<Watch, TimeSpan>? tellLater)
        {
            // Queries that read the same share one watch and what it has loaded.
            var key = subscription.Query.ToString();
            if (!Watches.TryGetValue(key, out var watch)) Watches[key] = watch = new(subscription.Query, shelf, tellLater);
            if (watch.Query.Id is null) Queries.Add(watch);
            watch.Expect(subscription);
            subscription.Watch = watch;
            return watch;
        }

        public void Drop(Subscription subscription)
        {
            var key = subscription.Query.ToString();
            if (!Watches.TryGetValue(key, out var watch) || watch.Leave(subscription) > 0) return;
            Watches.Remove(key);
            Queries.Remove(watch);
        }
    }
}
