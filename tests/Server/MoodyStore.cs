/*
 * Passes document operations on to a memory store, reached through one property that throws while
 * the store is away, so an outage can begin and end without losing documents or detaching
 * subscribers to changes.
 */
using Dornapel.Platform.Online;

namespace Dornapel.Tests.Server;

/// <summary>Documents in memory that are unavailable at times.</summary>
internal sealed class MoodyStore : IDocumentStore
{
    public event Action<IReadOnlyList<string>?>? Changed
    {
        add => documents.Changed += value;
        remove => documents.Changed -= value;
    }

    public bool IsAway { get; set; }

    /// <summary>The number of requests for documents by their paths.</summary>
    public int Reads => reads;

    private readonly MemoryStore documents = new();
    private int reads;

    /// <summary>
    /// The callers are async, so the exception arrives through the task they return, not at the
    /// call itself.
    /// </summary>
    private MemoryStore AvailableDocuments => IsAway ? throw new IOException("The disk is full.") : documents;

    public async Task<IReadOnlyList<Document>> Read(IReadOnlyCollection<string> paths, CallContext? context = null)
    {
        // Counted before the availability check, so reads that fail are included.
        Interlocked.Increment(ref reads);
        return await AvailableDocuments.Read(paths);
    }

    public async Task<IReadOnlyList<Document>> Find(Query query, CallContext? context = null) => await AvailableDocuments.Find(query);

    public async Task<bool> Commit(IReadOnlyDictionary<string, long> expected, IReadOnlyList<Entry> entries) =>
        await AvailableDocuments.Commit(expected, entries);

    public async Task Sweep(DateTime now) => await AvailableDocuments.Sweep(now);

    public void Dispose() => documents.Dispose();
}
