using Dornapel.Platform.Logging;

namespace Dornapel.Platform.Online;

/// <summary>
/// Turns a store's "this path has changed" into news for listeners. Each collection has a feed that works in rounds. A round reads all
/// changes once, however many listeners there are, and later changes wait for the next one. So no listener gets an older state after a
/// newer one.
/// </summary>
internal sealed class ChangeNotifier
{
    /// <param name="removed">Null for the first news, when <paramref name="changed"/> has all matching documents.</param>
    public delegate void NewsHandler(IReadOnlyList<Document> changed, IReadOnlyList<string>? removed);

    /// <summary>Whether listeners to a list that keeps changing get news only a few times a second.</summary>
    public bool IsPaced { get; set; }

    private const int MaxQueriesAtOnce = 8;

    private static readonly TimeSpan PauseAfterFailure = TimeSpan.FromSeconds(1);

    private readonly IDocumentStore store;
    private readonly Log log;
    private readonly Dictionary<string, Feed> feeds = [];

    public ChangeNotifier(IDocumentStore store, Log log)
    {
        this.store = store;
        this.log = log;
        store.Changed += HandleChanges;
    }

    /// <param name="context">The call that subscribes.</param>
    public Subscription Subscribe(Query query, NewsHandler hear, CallContext context)
    {
        var subscription = new Subscription(this, query, hear, context);
        Schedule(query.Collection, round => round.Joining.Add(subscription), createsFeed: true);
        return subscription;
    }

    /// <summary>Completes when the listeners have the current state of these paths.</summary>
    public Task WaitForNews(IEnumerable<string> paths)
    {
        lock (feeds)
        {
            var concerned = paths.Select(path => feeds.GetValueOrDefault(DocumentPath.CollectionOf(path)));
            var lastRounds = concerned.Select(feed => feed?.Next ?? feed?.Current);
            return Task.WhenAll(lastRounds.Select(round => round?.Over.Task ?? Task.CompletedTask).ToList());
        }
    }

    private void HandleChanges(IReadOnlyList<string>? paths)
    {
        if (paths is not null)
        {
            foreach (var group in paths.GroupBy(DocumentPath.CollectionOf)) Schedule(group.Key, round => round.Changed.UnionWith(group));
            return;
        }
        // Without paths, any document may have changed.
        string[] collections;
        lock (feeds) collections = [.. feeds.Keys];
        foreach (var collection in collections) Schedule(collection, round => round.IsAllStale = true);
    }

    private void Schedule(string collection, Action<Round> add, bool createsFeed = false)
    {
        Feed? feed;
        lock (feeds)
        {
            if (!feeds.TryGetValue(collection, out feed))
            {
                if (!createsFeed) return;
                feed = new();
                feeds[collection] = feed;
            }
            feed.Next ??= new();
            add(feed.Next);
            if (feed.Current is not null) return;
            feed.Current = feed.Next;
            feed.Next = null;
        }
        _ = Work(collection, feed);
    }

    private async Task Work(string collection, Feed feed)
    {
        var round = feed.Current;
        while (round is not null)
        {
            var hasFailed = false;
            try
            {
                await Process(feed, round);
            }
            catch (Exception e)
            {
                hasFailed = true;
                if (e is not (ObjectDisposedException or StoreException)) log.Error($"The listeners of {collection} have to wait", e);
                foreach (var subscription in round.Joining) subscription.Begun.TrySetResult(false);
                lock (feeds)
                {
                    if (e is not ObjectDisposedException && feed.LiveQueries.Count > 0)
                    {
                        feed.Next ??= new();
                        feed.Next.IsAllStale = true;
                    }
                }
            }
            round.Over.SetResult();
            if (hasFailed) await Task.Delay(PauseAfterFailure, TimeProvider.System);
            lock (feeds)
            {
                round = feed.Next;
                feed.Current = round;
                feed.Next = null;
                if (round is null && feed.LiveQueries.Count == 0) feeds.Remove(collection);
            }
        }
    }

    private async Task Process(Feed feed, Round round)
    {
        foreach (var subscription in round.Leaving) feed.Drop(subscription);
        foreach (var live in round.WithLateNews) live.SendLateNews();
        var joined = new List<(Subscription Subscription, LiveQuery LiveQuery)>();
        foreach (var subscription in round.Joining.Where(subscription => !subscription.HasEnded))
            joined.Add((subscription, feed.Join(subscription, IsPaced ? SendLater : null)));

        // The queries whose whole result has to be read.
        var stale = round.IsAllStale
            ? [.. feed.LiveQueries.Values]
            : joined.Select(each => each.LiveQuery).Where(live => !live.IsLoaded).ToHashSet();

        // In LiveQueries, the key of a query for one document is the document's path.
        var paths = round.Changed.Where(path => feed.ListQueries.Count > 0 || feed.LiveQueries.ContainsKey(path))
            .Concat(stale.Select(live => live.Query.Path).OfType<string>()).ToHashSet();
        var fresh = paths.Count == 0 ? [] : (await store.Read(paths)).ToDictionary(document => document.Path);
        foreach (var path in paths)
            feed.LiveQueries.GetValueOrDefault(path)?.Load(fresh.TryGetValue(path, out var document) ? [document] : []);

        var toFind = new List<LiveQuery>();
        foreach (var live in feed.ListQueries)
        {
            var isCurrent = !stale.Contains(live) && live.Follow(paths, fresh);
            if (!isCurrent) toFind.Add(live);
        }
        foreach (var group in toFind.Chunk(MaxQueriesAtOnce))
        {
            var finding = group.Select(live =>
            {
                var newSubscription = joined.Where(each => each.LiveQuery == live).Select(each => each.Subscription).FirstOrDefault();
                return store.Find(live.Search, newSubscription?.Context);
            });
            foreach (var (live, found) in group.Zip(await Task.WhenAll(finding))) live.Load(found);
        }

        foreach (var (subscription, live) in joined) live.SendResultTo(subscription);
        foreach (var subscription in round.Joining) subscription.Begun.TrySetResult(true);
    }

    private void SendLater(LiveQuery live, TimeSpan wait) => Task.Delay(wait, TimeProvider.System)
        .ContinueWith(_ => Schedule(live.Query.Collection, round => round.WithLateNews.Add(live)), TaskScheduler.Default);

    public sealed class Subscription(ChangeNotifier notifier, Query query, NewsHandler hear, CallContext context) : IDisposable
    {
        public Query Query => query;

        public NewsHandler Hear => hear;

        public CallContext Context => context;

        /// <summary>The size of the documents that are held for this subscription, even if others share them.</summary>
        public long Bytes => LiveQuery?.Bytes ?? 0;

        /// <summary>This subscription's share of the memory that the list takes besides its documents.</summary>
        public long BytesOfList => LiveQuery?.BytesOfList ?? 0;

        public LiveQuery? LiveQuery { private get; set; }

        /// <summary>Completes with true after the first news, or with false if the store has failed.</summary>
        public TaskCompletionSource<bool> Begun { get; } = new();

        public bool HasEnded { get; private set; }

        public void Dispose()
        {
            HasEnded = true;
            notifier.Schedule(query.Collection, round => round.Leaving.Add(this));
        }
    }

    private sealed class Round
    {
        public HashSet<string> Changed { get; } = [];
        public List<Subscription> Joining { get; } = [];
        public List<Subscription> Leaving { get; } = [];
        public List<LiveQuery> WithLateNews { get; } = [];
        public bool IsAllStale { get; set; }
        public TaskCompletionSource Over { get; } = new(TaskCreationOptions.RunContinuationsAsynchronously);
    }

    private sealed class Feed
    {
        public Round? Current { get; set; }
        public Round? Next { get; set; }

        /// <summary>The live queries by their text. The text of a query for one document is the document's path.</summary>
        public Dictionary<string, LiveQuery> LiveQueries { get; } = [];

        /// <summary>The queries for more than one document. Any change in the collection may concern them.</summary>
        public HashSet<LiveQuery> ListQueries { get; } = [];

        private readonly DocumentCache cache = new();

        public LiveQuery Join(Subscription subscription, Action<LiveQuery, TimeSpan>? sendLater)
        {
            var key = subscription.Query.ToString();
            if (!LiveQueries.TryGetValue(key, out var live))
            {
                live = new(subscription.Query, cache, sendLater);
                LiveQueries[key] = live;
            }
            if (live.Query.Id is null) ListQueries.Add(live);
            live.Expect(subscription);
            subscription.LiveQuery = live;
            return live;
        }

        public void Drop(Subscription subscription)
        {
            var key = subscription.Query.ToString();
            if (!LiveQueries.TryGetValue(key, out var live)) return;
            var listenersLeft = live.Leave(subscription);
            if (listenersLeft > 0) return;
            LiveQueries.Remove(key);
            ListQueries.Remove(live);
        }
    }
}
