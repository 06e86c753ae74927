/*
 * Serves reads, queries and versioned writes from one dictionary keyed by path, whose lock guards
 * every access. Commit checks versions and writes under a single lock, so readers see a whole
 * batch or nothing, and then announces the paths through Changed.
 */
namespace Dornapel.Platform.Online;

/// <summary>Keeps documents in memory. Every call has completed when it returns.</summary>
public sealed class MemoryStore : IDocumentStore
{
    public event Action<IReadOnlyList<string>?>? Changed;

    private readonly Dictionary<string, Entry> held = [];

    public Task<IReadOnlyList<Document>> Read(IReadOnlyCollection<string> paths, CallContext? context = null)
    {
        // Paths without a document are skipped, so the result may be shorter than the request.
        lock (held) return Done(paths.Select(At).OfType<Document>());
    }

    public Task<IReadOnlyList<Document>> Find(Query query, CallContext? context = null)
    {
        lock (held)
        {
            var documents = held.Values.Where(entry => DocumentPath.CollectionOf(entry.Path) == query.Collection)
                .Select(entry => entry.Document!);
            return Done(documents.Where(query.Matches).Order(query).Take(query.Limit));
        }
    }

    public Task<bool> Commit(IReadOnlyDictionary<string, long> expected, IReadOnlyList<Entry> entries)
    {
        lock (held)
        {
            foreach (var (path, expectedVersion) in expected)
            {
                // A missing path counts as version 0: expecting 0 passes, expecting 7 is a
                // conflict.
                var currentVersion = At(path)?.Version ?? 0;
                if (currentVersion != expectedVersion) return Task.FromResult(false);
            }
            foreach (var entry in entries)
            {
                if (entry.Document is null) held.Remove(entry.Path);
                else held[entry.Path] = entry;
            }
        }
        // Raised after the lock is released, so handlers don't run while holding it.
        Changed?.Invoke([.. entries.Select(entry => entry.Path)]);
        return Task.FromResult(true);
    }

    public Task Sweep(DateTime now)
    {
        lock (held)
        {
            // Without an expiry the comparison is false, so such entries stay.
            foreach (var entry in held.Values.Where(entry => entry.Expires < now).ToList()) held.Remove(entry.Path);
        }
        return Task.CompletedTask;
    }

    public void Dispose() => Changed = null;

    private Document? At(string path) => held.GetValueOrDefault(path)?.Document;

    /// <summary>
    /// The spread runs the lazy query while the caller still holds the lock.
    /// </summary>
    private static Task<IReadOnlyList<Document>> Done(IEnumerable<Document> found) => Task.FromResult<IReadOnlyList<Document>>([.. found]);
}
