namespace Dornapel.Platform.Online;

/// <summary>Follows a query until it is disposed of. After a lost connection it reports what has changed meanwhile.</summary>
public sealed class Listener : IDisposable
{
    /// <summary>Whether the first result has arrived.</summary>
    public bool IsLoaded { get; private set; }

    /// <summary>All matching documents, in the query's order.</summary>
    public IReadOnlyList<Document> Documents => [.. held.Values.Order(Query)];

    internal Query Query { get; }

    internal Action<CloudStatus>? Failed { get; }

    private readonly Action<IReadOnlyList<DocumentChange>> changed;
    private readonly Action end;
    private readonly Dictionary<string, Document> held = [];

    internal Listener(Query query, Action<IReadOnlyList<DocumentChange>> changed, Action<CloudStatus>? failed, Action end)
    {
        Query = query;
        Failed = failed;
        this.changed = changed;
        this.end = end;
    }

    public void Dispose() => end();

    internal void Hear(Reply news)
    {
        var documents = news.Documents ?? [];
        var changes = new List<DocumentChange>();
        // Without a list of removals, the news has the whole result, and documents that it lacks no longer match.
        var removed = news.Removed ?? [.. held.Keys.Except(documents.Select(document => document.Path))];
        foreach (var path in removed)
            if (held.Remove(path, out var gone)) changes.Add(new(ChangeKind.Removed, gone));

        foreach (var document in documents)
        {
            var before = held.GetValueOrDefault(document.Path);
            held[document.Path] = document;
            if (before is null) changes.Add(new(ChangeKind.Added, document));
            else if (before.Version != document.Version) changes.Add(new(ChangeKind.Modified, document, before));
        }
        if (IsLoaded && changes.Count == 0) return;
        IsLoaded = true;
        changed(changes);
    }
}
