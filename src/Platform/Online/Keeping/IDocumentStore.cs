namespace Dornapel.Platform.Online;

/// <summary>Where a <see cref="Keeper"/> puts its documents. A store knows no callers and no rules, and throws when it fails.</summary>
public interface IDocumentStore : IDisposable
{
    /// <summary>These paths were written, by anybody; null when news may have been missed. On any thread.</summary>
    event Action<IReadOnlyList<string>?>? Changed;

    /// <summary>Those of the documents that are there, all as of one moment.</summary>
    /// <param name="errand">Gets the time that the store has worked for it.</param>
    Task<IReadOnlyList<Document>> Read(IReadOnlyCollection<string> paths, Errand? errand = null);

    /// <inheritdoc cref="Read"/>
    Task<IReadOnlyList<Document>> Find(Query query, Errand? errand = null);

    /// <summary>Stores all, for good; or nothing, and answers false, if a document is not of the version expected (0: missing).</summary>
    Task<bool> Commit(IReadOnlyDictionary<string, long> expected, IReadOnlyList<Entry> entries);

    /// <summary>Forgets what has expired.</summary>
    Task Sweep(DateTime now);
}
