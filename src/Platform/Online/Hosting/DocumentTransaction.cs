using System.Diagnostics;

namespace Dornapel.Platform.Online;

/// <summary>
/// A transaction at the host: documents as they are, and as they would be after it. It is stored only if none of the documents that it
/// has read by path has changed meanwhile.
/// </summary>
public sealed class DocumentTransaction
{
    public Caller Caller { get; }

    public DateTime Now { get; }

    internal IEnumerable<string> ReadPaths => read.Keys;

    // Kept low, because a call that reads too much can be stopped only between two reads.
    private const int MaxDocumentsPerRead = 50;

    private readonly IDocumentStore store;
    private readonly CallContext context;
    private readonly Dictionary<string, Document?> read = [];
    private readonly Dictionary<string, Entry> written = [];
    private readonly HashSet<string> pathsToRead = [];
    private readonly Dictionary<string, IReadOnlyList<Document>> found = [];
    private readonly Dictionary<string, Query> queriesToRun = [];
    private readonly Dictionary<object, object?> computed = [];
    private long bytesWritten;

    internal DocumentTransaction(IDocumentStore store, Caller caller, DateTime now, CallContext context)
    {
        this.store = store;
        this.context = context;
        Caller = caller;
        Now = now;
    }

    /// <summary>
    /// Returns the document as it is stored. If it was not read yet, requests it and returns null; <see cref="Decide{T}"/> then runs the
    /// decision again.
    /// </summary>
    public Document? Before(string path)
    {
        if (!read.TryGetValue(path, out var document)) pathsToRead.Add(path);
        return document;
    }

    /// <summary>The documents of a collection that this transaction has read or written, as they would be after it.</summary>
    public IEnumerable<Document> Shown(string collection) =>
        read.Keys.Where(path => DocumentPath.CollectionOf(path) == collection).Select(After).OfType<Document>();

    /// <summary>Returns the document as it would be after the transaction.</summary>
    public Document? After(string path) => written.TryGetValue(path, out var entry) ? entry.Document : Before(path);

    /// <summary>
    /// Returns the documents that match a query. Unlike a document that is read by its path, they may have changed by the time that the
    /// transaction is stored.
    /// </summary>
    public IReadOnlyList<Document> Find(Query query)
    {
        if (found.TryGetValue($"{query}", out var documents)) return documents;
        queriesToRun[$"{query}"] = query;
        return [];
    }

    /// <summary>Computes a value that several rules need, once for the whole transaction.</summary>
    /// <param name="about">Identifies the value.</param>
    public T Once<T>(object about, Func<T> work)
    {
        if (!computed.TryGetValue(about, out var result))
        {
            result = work();
            computed[about] = result;
        }
        return (T)result!;
    }

    /// <summary>Adds a document that has just come from the store, so that it isn't requested again.</summary>
    internal void Know(string path, Document? document) => read[path] = document;

    /// <summary>Runs a decision. If it asks for documents that were not read yet, reads them and runs it again from the start.</summary>
    internal async Task<T> Decide<T>(Func<T> decide)
    {
        while (true)
        {
            context.ThrowIfCancelled();
            written.Clear();
            computed.Clear();
            bytesWritten = 0;
            var began = Stopwatch.GetTimestamp();
            var decision = decide();
            context.CountSince(began);
            if (pathsToRead.Count + queriesToRun.Count == 0) return decision;

            // A document that the store doesn't return is missing.
            foreach (var path in pathsToRead) read[path] = null;
            foreach (var paths in pathsToRead.Chunk(MaxDocumentsPerRead))
            {
                foreach (var document in await store.Read(paths, context))
                {
                    read[document.Path] = document;
                    context.CountRead(document);
                }
            }
            pathsToRead.Clear();
            foreach (var (key, query) in queriesToRun)
            {
                found[key] = await store.Find(query, context);
                foreach (var document in found[key]) context.CountRead(document);
            }
            queriesToRun.Clear();
        }
    }

    /// <summary>Writes a document; null deletes it.</summary>
    internal void Put(string path, Document? document, DateTime? expires = null)
    {
        // The version follows the clock, so that a document that is deleted and created again never gets a version that it had before.
        var version = Math.Max((Before(path)?.Version ?? 0) + 1, TimeProvider.System.GetUtcNow().UtcTicks);
        bytesWritten += document?.Size ?? 0;
        if (bytesWritten > CallContext.MaxBytesWritten) throw new CallContext.TooMuch();
        written[path] = new(path, document is null ? null : document with { Version = version }, expires);
    }

    internal void Put(string path, Fields fields, DateTime? expires = null) =>
        Put(path, new Document(path, Version: 0, fields.ToJson()), expires);

    /// <summary>
    /// Stores the changes, or returns false after a conflict. Writes that change nothing are left out, so they notify no listener and cause
    /// no conflict.
    /// </summary>
    internal Task<bool> Commit(SubstringIndex index)
    {
        // The expiry isn't part of the text, so a document that has one always counts as changed.
        var changed = written.Values.Where(entry => entry.Expires is not null || Text(entry.Document) != Text(read[entry.Path])).ToList();
        return store.Commit(
            read.ToDictionary(each => each.Key, each => each.Value?.Version ?? 0),
            [.. changed, .. changed.SelectMany(entry => index.Follow(read[entry.Path], entry))]);
    }

    private static string? Text(Document? document) => document?.Body.GetRawText();
}
