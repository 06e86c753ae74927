namespace Dornapel.Platform.Online;

/// <summary>The current result of one query, shared by all of its listeners.</summary>
/// <param name="sendLater">
/// Calls <see cref="SendLateNews"/> after a delay, so that listeners to a list that keeps changing get news only a few times a second.
/// Without this limit, a player who is in many lists could fill everybody's connections by rewriting their record again and again. Null
/// for no limit.
/// </param>
internal sealed class LiveQuery(Query query, DocumentCache cache, Action<LiveQuery, TimeSpan>? sendLater)
{
    public Query Query => query;

    /// <summary>
    /// The query for the store. It asks for some spare documents, to know the next ones when a full list loses some.
    /// </summary>
    public Query Search { get; } = query.Id is null ? query with { Limit = query.Limit + SpareDocuments } : query;

    public bool IsLoaded { get; private set; }

    /// <summary>The size of all documents held. Can be read on any thread.</summary>
    public long Bytes => held.Sum(document => (long)document.Size);

    /// <summary>The memory that the list takes besides its documents, divided by its listeners. Can be read on any thread.</summary>
    public long BytesOfList => (BytesOfEmptyList + held.Count * BytesPerDocument) / Math.Max(1, joining.Count + listeners.Count);

    private const int SpareDocuments = 50;
    private const int NewsPerSecond = 4;
    private const int NewsAtOnce = 10;
    private const long BytesPerDocument = 150;
    private const long BytesOfEmptyList = 2 << 10;

    private readonly HashSet<ChangeNotifier.Subscription> joining = [];
    private readonly HashSet<ChangeNotifier.Subscription> listeners = [];
    private readonly HashSet<string> heldPaths = [];
    private readonly Budget? pace = sendLater is not null && query.Id is null ? new(NewsPerSecond, NewsAtOnce) : null;
    private List<Document> held = [];
    private Dictionary<string, long> sent = [];
    private bool hasAll;
    private bool hasLateNews;

    public void Expect(ChangeNotifier.Subscription subscription) => joining.Add(subscription);

    public void SendResultTo(ChangeNotifier.Subscription subscription)
    {
        // Later news only has the difference to the last news. The new listener gets the latest state, so all others must have it too.
        SendNews(mayWait: false);
        joining.Remove(subscription);
        listeners.Add(subscription);
        // Without a list of removals, the news is the whole result.
        subscription.Hear(changed: [.. held.Take(query.Limit)], removed: null);
    }

    /// <summary>Returns the number of remaining listeners. When there are none, the documents are released.</summary>
    public int Leave(ChangeNotifier.Subscription subscription)
    {
        joining.Remove(subscription);
        listeners.Remove(subscription);
        var remaining = joining.Count + listeners.Count;
        if (remaining == 0) held.ForEach(cache.Return);
        return remaining;
    }

    public void Load(IReadOnlyList<Document> found)
    {
        hasAll = found.Count < Search.Limit;
        IsLoaded = true;
        Hold(found);
    }

    /// <summary>
    /// Applies changes without asking the store. Returns false when a full list has lost so many documents that the store must be asked.
    /// </summary>
    public bool Follow(HashSet<string> paths, Dictionary<string, Document> fresh)
    {
        // The store may have more documents after the last held one. So unless all are held, documents are added only before it.
        var last = hasAll ? null : held[^1];
        var entering = fresh.Values.Where(document => query.Matches(document) && (last is null || query.Compare(document, last) <= 0))
            .ToList();
        if (entering.Count == 0 && !paths.Any(heldPaths.Contains)) return true;
        var next = held.Where(document => !paths.Contains(document.Path)).ToList();
        foreach (var document in entering)
        {
            // For a missing element, BinarySearch returns the complement of its place.
            var place = ~next.BinarySearch(document, query);
            next.Insert(place, document);
        }
        if (!hasAll && next.Count < query.Limit) return false;
        if (next.Count > Search.Limit)
        {
            next.RemoveRange(Search.Limit, next.Count - Search.Limit);
            hasAll = false;
        }
        Hold(next);
        return true;
    }

    /// <summary>Reports everything that has changed since the last news.</summary>
    public void SendLateNews()
    {
        hasLateNews = false;
        SendNews(mayWait: false);
    }

    private void Hold(IReadOnlyList<Document> next)
    {
        var old = held;
        held = [.. next.Select(cache.Take)];
        old.ForEach(cache.Return);
        heldPaths.Clear();
        heldPaths.UnionWith(held.Select(document => document.Path));
        if (!hasLateNews) SendNews(mayWait: true);
    }

    private void SendNews(bool mayWait)
    {
        var shown = held.Take(query.Limit);
        var now = shown.ToDictionary(document => document.Path, document => document.Version);
        Document[] changed = [.. shown.Where(document => sent.GetValueOrDefault(document.Path) != document.Version)];
        string[] removed = [.. sent.Keys.Where(path => !now.ContainsKey(path))];
        if (changed.Length + removed.Length == 0) return;
        var wait = mayWait && pace is not null ? pace.Spend(1) : TimeSpan.Zero;
        if (wait > TimeSpan.Zero)
        {
            hasLateNews = true;
            sendLater!(this, wait);
            return;
        }
        sent = now;
        foreach (var subscription in listeners) subscription.Hear(changed, removed);
    }
}
