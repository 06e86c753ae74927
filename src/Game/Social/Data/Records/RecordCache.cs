using Dornapel.Platform.Online;

namespace Dornapel.Game.Social.Data;

/// <summary>
/// Caches records by id, and can sort them. Each id keeps the same object while it is cached, so a screen that shows it sees every change.
/// When the cache is full, the records that were not used for the longest time are removed.
/// </summary>
/// <param name="isNeeded">Whether a record must stay in the cache.</param>
internal sealed class RecordCache<T>(int maxRecords, Func<Document, T> read, Func<T, bool> isNeeded) where T : SharedRecord<T>
{
    public OrderedDictionary<string, T> Records { get; private set; } = [];

    /// <summary>The value of <see cref="uses"/> when a record was last used, by id.</summary>
    private readonly Dictionary<string, long> lastUse = [];
    private long uses;

    public T? Get(string? id)
    {
        if (id is null || !Records.TryGetValue(id, out var record)) return null;
        NoteUse(id);
        return record;
    }

    /// <summary>Updates the document's record in the cache, or adds one.</summary>
    public T Take(Document document)
    {
        if (Get(document.Id) is not { } record) return Put(read(document));
        record.Take(document);
        return record;
    }

    public T Put(T record)
    {
        Records[record.Id] = record;
        NoteUse(record.Id);
        if (Records.Count > maxRecords) MakeRoom();
        return record;
    }

    public T? Remove(string id)
    {
        lastUse.Remove(id);
        Records.Remove(id, out var record);
        return record;
    }

    /// <summary>Sorts the highest first. Equal records keep their order.</summary>
    public void Sort(Func<T, int> by) => Records = new(Records.OrderByDescending(entry => by(entry.Value)));

    private void NoteUse(string id)
    {
        uses++;
        lastUse[id] = uses;
    }

    /// <summary>Removes a tenth of the records, so that there is room for many new ones.</summary>
    private void MakeRoom()
    {
        var removable = Records.Values.Where(record => !isNeeded(record));
        var oldest = removable.OrderBy(record => lastUse[record.Id]).Take(maxRecords / 10).ToList();
        foreach (var record in oldest) Remove(record.Id);
    }
}
