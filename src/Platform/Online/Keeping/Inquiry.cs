using System.Diagnostics;

namespace Dornapel.Platform.Online;

/// <summary>
/// One decision over documents: what they are, and what they would be after it. It is stored only if nothing that was looked at
/// has changed meanwhile.
/// </summary>
public sealed class Inquiry
{
    public Caller Caller { get; }

    public DateTime Now { get; }

    internal IEnumerable<string> LookedAt => known.Keys;

    // What a single trip to the store fetches, so that a call which asks for too much is ended in time.
    private const int MostAtOnce = 50;

    private readonly IDocumentStore store;
    private readonly Errand errand;
    private readonly Dictionary<string, Document?> known = [];
    private readonly Dictionary<string, Entry> written = [];
    private readonly HashSet<string> wanted = [];
    private readonly Dictionary<string, IReadOnlyList<Document>> found = [];
    private readonly Dictionary<string, Query> sought = [];
    private readonly Dictionary<object, object?> worked = [];
    private long bytesWritten;

    internal Inquiry(IDocumentStore store, Caller caller, DateTime now, Errand errand)
    {
        this.store = store;
        this.errand = errand;
        Caller = caller;
        Now = now;
    }

    public Document? Before(string path)
    {
        if (!known.TryGetValue(path, out var document)) wanted.Add(path);
        return document;
    }

    /// <summary>The documents of a collection that the caller has read or writes, as they would be afterwards.</summary>
    public IEnumerable<Document> Shown(string collection) =>
        known.Keys.Where(path => DocumentPath.CollectionOf(path) == collection).Select(After).OfType<Document>();

    public Document? After(string path) => written.TryGetValue(path, out var entry) ? entry.Document : Before(path);

    /// <summary>Unlike a document that is looked at by its path, these may have changed by the time that the decision is stored.</summary>
    public IReadOnlyList<Document> Find(Query query)
    {
        if (found.TryGetValue($"{query}", out var documents)) return documents;
        sought[$"{query}"] = query;
        return [];
    }

    /// <summary>What several ask for in one decision is worked out for the first of them.</summary>
    /// <param name="about">What it is, so that nothing else is taken for it.</param>
    public T Once<T>(object about, Func<T> work)
    {
        if (!worked.TryGetValue(about, out var result)) worked[about] = result = work();
        return (T)result!;
    }

    /// <summary>Saves the way to the store for a document that has just come from there.</summary>
    internal void Know(string path, Document? document) => known[path] = document;

    /// <summary>
    /// Lets a decision be written without any waiting: one that has looked at a document that was not read yet is thrown away,
    /// and made again when it has been.
    /// </summary>
    internal async Task<T> Decide<T>(Func<T> decide)
    {
        while (true)
        {
            errand.GoOn();
            written.Clear();
            worked.Clear();
            bytesWritten = 0;
            var began = Stopwatch.GetTimestamp();
            var decision = decide();
            errand.CountSince(began);
            if (wanted.Count + sought.Count == 0) return decision;
            foreach (var path in wanted) known[path] = null;
            foreach (var some in wanted.Chunk(MostAtOnce))
            {
                foreach (var document in await store.Read(some, errand))
                {
                    known[document.Path] = document;
                    errand.CountLook(document);
                }
            }
            wanted.Clear();
            foreach (var (key, query) in sought)
            {
                found[key] = await store.Find(query, errand);
                foreach (var document in found[key]) errand.CountLook(document);
            }
            sought.Clear();
        }
    }

    internal void Put(string path, Document? document, DateTime? expires = null)
    {
        // By the machine's clock, so that a document that is deleted and made again never has a version that it had before.
        var version = Math.Max((Before(path)?.Version ?? 0) + 1, TimeProvider.System.GetUtcNow().UtcTicks);
        if ((bytesWritten += document?.Size ?? 0) > Errand.MostBytesWritten) throw new Errand.TooMuch();
        written[path] = new(path, document is null ? null : document with { Version = version }, expires);
    }

    internal void Put(string path, Fields fields, DateTime? expires = null) => Put(path, new Document(path, 0, fields.ToJson()), expires);

    /// <summary>A write that changes nothing wakes no listener and spoils nobody's transaction.</summary>
    internal Task<bool> Commit(PartIndex parts)
    {
        var changed = written.Values.Where(entry => entry.Expires is not null || Text(entry.Document) != Text(known[entry.Path])).ToList();
        return store.Commit(
            known.ToDictionary(each => each.Key, each => each.Value?.Version ?? 0),
            [.. changed, .. changed.SelectMany(entry => parts.Follow(known[entry.Path], entry))]);
    }

    private static string? Text(Document? document) => document?.Body.GetRawText();
}
