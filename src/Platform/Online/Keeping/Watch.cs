namespace Dornapel.Platform.Online;

/// <summary>What one query gives at present, shared by all who listen to it.</summary>
internal sealed class Watch(Query query)
{
    public Query Query => query;

    public bool IsLoaded { get; private set; }

    private readonly HashSet<Feeds.Subscription> expected = [];
    private readonly HashSet<Feeds.Subscription> hearing = [];
    private IReadOnlyList<Document> held = [];
    private Dictionary<string, Document> byPath = [];

    public void Expect(Feeds.Subscription subscription) => expected.Add(subscription);

    public void Welcome(Feeds.Subscription subscription)
    {
        expected.Remove(subscription);
        hearing.Add(subscription);
        subscription.Hear(held, null);
    }

    /// <summary>Answers how many are left.</summary>
    public int Leave(Feeds.Subscription subscription)
    {
        expected.Remove(subscription);
        hearing.Remove(subscription);
        return expected.Count + hearing.Count;
    }

    public void Become(IReadOnlyList<Document> found)
    {
        var now = found.ToDictionary(document => document.Path);
        Document[] changed = [.. found.Where(document => byPath.GetValueOrDefault(document.Path)?.Version != document.Version)];
        string[] removed = [.. byPath.Keys.Where(path => !now.ContainsKey(path))];
        (held, byPath, IsLoaded) = (found, now, true);
        if (changed.Length + removed.Length == 0) return;
        foreach (var subscription in hearing) subscription.Hear(changed, removed);
    }

    /// <summary>
    /// Works some changes in without asking the store. False when a full list has lost one, and only the store knows the next.
    /// </summary>
    public bool Follow(HashSet<string> paths, Dictionary<string, Document> fresh)
    {
        var last = held.Count == query.Limit ? held[^1] : null;
        var entering = fresh.Values.Where(document => query.Matches(document) && (last is null || query.Compare(document, last) <= 0))
            .ToList();
        if (entering.Count == 0 && !paths.Any(byPath.ContainsKey)) return true;
        List<Document> next = [.. held.Where(document => !paths.Contains(document.Path)).Concat(entering).Order(query).Take(query.Limit)];
        if (last is not null && next.Count < query.Limit) return false;
        Become(next);
        return true;
    }
}
