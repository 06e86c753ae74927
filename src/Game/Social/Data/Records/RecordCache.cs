using Dornapel.Platform.Online;

namespace Dornapel.Game.Social.Data;

/// <summary>
/// Caches records by id, in a given order. Each id keeps the same object while it is cached, so a screen that shows it sees every change.
/// When the cache is full, the records that were not used for the longest time are removed.
/// </summary>
/// <param name="isNeeded">Whether a record must stay in the cache.</param>
internal sealed class RecordCache<T>(int room, Func<Document, T> read, Func<T, bool> isNeeded) where T : SharedRecord<T>
{
    public OrderedDictionary<string, T> Records { get; private set; } = [];

    private readonly Dictionary<string, long> lastUse = [];
    private long uses;

    public T? Get(string? id)
    {
        if (id is null || !Records.TryGetValue(id, out var record)) return null;
        lastUse[id] = ++uses;
        return record;
    }

    public T Take(Document document)
    {
        if (Get(document.Id) is not { } record) return Put(read(document));
        record.Take(document);
        return record;
    }

    public T Put(T record)
    {
        Records[record.Id] = record;
        lastUse[record.Id] = ++uses;
        if (Records.Count > room) MakeRoom();
        return record;
    }

    public T? Remove(string id) => lastUse.Remove(id) && Records.Remove(id, out var record) ? record : null;

    /// <summary>Sorts the highest first. Equal records keep their order.</summary>
    public void Sort(Func<T, int> by) => Records = new(Records.OrderByDescending(entry => by(entry.Value)));

    private void MakeRoom()
    {
        var spare = Records.Values.Where(record => !isNeeded(record)).OrderBy(record => lastUse[record.Id]).Take(room / 10).ToList();
        foreach (var record in spare) Remove(record.Id);
    }
}
