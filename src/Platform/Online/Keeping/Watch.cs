namespace Dornapel.Platform.Online;

/// <summary>What one query gives at present, shared by all who listen to it.</summary>
/// <param name="tellLater">
/// Sees to it that <see cref="TellLate"/> is called after so long. A list is then told of changes only a few times a second, once there
/// have been several in a row: who stands in many lists, and rewrites his record without end, would fill the lines of all players.
/// </param>
internal sealed class Watch(Query query, Shelf shelf, Action<Watch, TimeSpan>? tellLater)
{
    public Query Query => query;

    /// <summary>
    /// What the store is asked for: some more than is told, so that the next in line is known when somebody leaves a full list.
    /// </summary>
    public Query Search { get; } = query.Id is null ? query with { Limit = query.Limit + NextInLine } : query;

    public bool IsLoaded { get; private set; }

    /// <summary>Of all that it holds. On any thread.</summary>
    public long Bytes => held.Sum(document => (long)document.Size);

    /// <summary>What the list itself takes, besides the documents, for each of those who share it. On any thread.</summary>
    public long BytesOfList => (BytesOfEmptyList + held.Count * BytesOfPlace) / Math.Max(1, expected.Count + hearing.Count);

    private const int NextInLine = 50;
    private const int NewsPerSecond = 4;
    private const int NewsAtOnce = 10;
    private const long BytesOfPlace = 150;
    private const long BytesOfEmptyList = 2 << 10;

    private readonly HashSet<Feeds.Subscription> expected = [];
    private readonly HashSet<Feeds.Subscription> hearing = [];
    private readonly HashSet<string> places = [];
    private readonly Budget? pace = tellLater is null || query.Id is not null ? null : new(NewsPerSecond, NewsAtOnce);
    private List<Document> held = [];
    private Dictionary<string, long> told = [];
    private bool isAll;
    private bool isLate;

    public void Expect(Feeds.Subscription subscription) => expected.Add(subscription);

    public void Welcome(Feeds.Subscription subscription)
    {
        // Whoever hears all that there is must be told of its end, too.
        Tell(mayWait: false);
        expected.Remove(subscription);
        hearing.Add(subscription);
        subscription.Hear([.. held.Take(query.Limit)], null);
    }

    /// <summary>Answers how many are left. When nobody is, it holds nothing.</summary>
    public int Leave(Feeds.Subscription subscription)
    {
        expected.Remove(subscription);
        hearing.Remove(subscription);
        var left = expected.Count + hearing.Count;
        if (left == 0) held.ForEach(shelf.Return);
        return left;
    }

    /// <param name="found">What the store has answered.</param>
    public void Become(IReadOnlyList<Document> found)
    {
        isAll = found.Count < Search.Limit;
        IsLoaded = true;
        Hold(found);
    }

    /// <summary>
    /// Works some changes in without asking the store. False when a full list has lost too many, and only the store knows the next.
    /// </summary>
    public bool Follow(HashSet<string> paths, Dictionary<string, Document> fresh)
    {
        var last = isAll ? null : held[^1];
        var entering = fresh.Values.Where(document => query.Matches(document) && (last is null || query.Compare(document, last) <= 0))
            .ToList();
        if (entering.Count == 0 && !paths.Any(places.Contains)) return true;
        var next = held.Where(document => !paths.Contains(document.Path)).ToList();
        foreach (var document in entering) next.Insert(~next.BinarySearch(document, query), document);
        if (!isAll && next.Count < query.Limit) return false;
        if (next.Count > Search.Limit)
        {
            next.RemoveRange(Search.Limit, next.Count - Search.Limit);
            isAll = false;
        }
        Hold(next);
        return true;
    }

    /// <summary>Tells what has changed since it last did.</summary>
    public void TellLate()
    {
        isLate = false;
        Tell(mayWait: false);
    }

    private void Hold(IReadOnlyList<Document> next)
    {
        var old = held;
        held = [.. next.Select(shelf.Take)];
        old.ForEach(shelf.Return);
        places.Clear();
        places.UnionWith(held.Select(document => document.Path));
        if (!isLate) Tell(mayWait: true);
    }

    private void Tell(bool mayWait)
    {
        var heard = held.Take(query.Limit);
        var now = heard.ToDictionary(document => document.Path, document => document.Version);
        Document[] changed = [.. heard.Where(document => told.GetValueOrDefault(document.Path) != document.Version)];
        string[] removed = [.. told.Keys.Where(path => !now.ContainsKey(path))];
        if (changed.Length + removed.Length == 0) return;
        if (mayWait && pace?.Spend(1) is { } wait && wait > TimeSpan.Zero)
        {
            isLate = true;
            tellLater!(this, wait);
            return;
        }
        told = now;
        foreach (var subscription in hearing) subscription.Hear(changed, removed);
    }
}
