namespace Dornapel.Platform.Online;

/// <summary>Stores the documents of a <see cref="LocalHost"/>. It knows no callers and no rules, and throws when it fails.</summary>
public interface IDocumentStore : IDisposable
{
    /// <summary>Raised on any thread with the paths that anybody has written; null when changes may have been missed.</summary>
    event Action<IReadOnlyList<string>?>? Changed;

    /// <summary>Returns those of the documents that exist, all as of one moment.</summary>
    /// <param name="context">Counts the time that the store has worked.</param>
    Task<IReadOnlyList<Document>> Read(IReadOnlyCollection<string> paths, CallContext? context = null);

    /// <summary>Returns the documents that match the query, all as of one moment.</summary>
    Task<IReadOnlyList<Document>> Find(Query query, CallContext? context = null);

    /// <summary>
    /// Stores all entries permanently. If a document doesn't have the expected version (0: missing), stores nothing and returns false.
    /// </summary>
    Task<bool> Commit(IReadOnlyDictionary<string, long> expected, IReadOnlyList<Entry> entries);

    /// <summary>Deletes expired documents.</summary>
    Task Sweep(DateTime now);
}
