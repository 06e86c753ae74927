using Dornapel.Platform.Online;

namespace Dornapel.Tests.Server;

/// <summary>Documents in memory that are unavailable at times.</summary>
internal sealed class MoodyStore : IDocumentStore
{
    public event Action<IReadOnlyList<string>?>? Changed
    {
        add => held.Changed += value;
        remove => held.Changed -= value;
    }

    public bool IsAway { get; set; }

    /// <summary>The number of requests for documents by their paths.</summary>
    public int Reads => reads;

    private readonly MemoryStore held = new();
    private int reads;

    private MemoryStore Held => IsAway ? throw new IOException("The disk is full.") : held;

    public async Task<IReadOnlyList<Document>> Read(IReadOnlyCollection<string> paths, CallContext? context = null)
    {
        Interlocked.Increment(ref reads);
        return await Held.Read(paths);
    }

    public async Task<IReadOnlyList<Document>> Find(Query query, CallContext? context = null) => await Held.Find(query);

    public async Task<bool> Commit(IReadOnlyDictionary<string, long> expected, IReadOnlyList<Entry> entries) =>
        await Held.Commit(expected, entries);

    public async Task Sweep(DateTime now) => await Held.Sweep(now);

    public void Dispose() => held.Dispose();
}
