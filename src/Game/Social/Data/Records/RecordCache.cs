using Dornapel.Platform.Online;

namespace Dornapel.Game.Social.Data;

/// <summary>
/// Records by id, in an order of their own. An id has one object for as long as it is held, so whoever shows it sees every change.
/// When it is full, those go that nobody has asked for the longest.
/// </summary>
/// <param name="isNeeded">These always stay.</param>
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

    /// <summary>The highest first; equals keep their order.</summary>
    public void Sort(Func<T, int> by) => Records = new(Records.OrderByDescending(entry => by(entry.Value)));

    private void MakeRoom()
    {
        var spare = Records.Values.Where(record => !isNeeded(record)).OrderBy(record => lastUse[record.Id]).Take(room / 10).ToList();
        foreach (var record in spare) Remove(record.Id);
    }
}
