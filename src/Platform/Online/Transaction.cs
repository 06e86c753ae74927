namespace Dornapel.Platform.Online;

/// <summary>One attempt of <see cref="Cloud.Change"/>: reads fresh documents, and collects the writes that follow from them.</summary>
public sealed class Transaction
{
    internal Dictionary<string, long> Versions { get; } = [];

    internal List<Write> Writes { get; } = [];

    /// <summary>Raised once the change is stored, and never for an attempt that had to be repeated.</summary>
    public event Action? Stored;

    private readonly Cloud cloud;

    internal Transaction(Cloud cloud) => this.cloud = cloud;

    internal void RaiseStored() => Stored?.Invoke();

    /// <summary>Returns null only if the document is certainly missing. A read that fails ends the whole change.</summary>
    public async Task<Document?> Read(string path)
    {
        var answer = await cloud.Read(path);
        if (answer.HasFailed) throw new Broken(answer.Status);
        Versions.TryAdd(path, answer.Value?.Version ?? 0);
        return answer.Value;
    }

    /// <summary>Reads many documents at once. A later change to one of them is a conflict; a new document that matches is not.</summary>
    public async Task<IReadOnlyList<Document>> Find(Query query)
    {
        var answer = await cloud.Find(query);
        if (answer.Value is not { } found) throw new Broken(answer.Status);
        foreach (var document in found) Versions.TryAdd(document.Path, document.Version);
        return found;
    }

    public void Set(string path, Fields fields) => Writes.Add(Write.Set(path, fields));

    public void Merge(string path, Fields fields) => Writes.Add(Write.Merge(path, fields));

    public void Update(string path, Fields fields) => Writes.Add(Write.Update(path, fields));

    public void Delete(string path) => Writes.Add(Write.Delete(path));

    /// <summary>Drops all writes collected so far.</summary>
    public void Discard() => Writes.Clear();

    /// <summary>Ends the whole change with this status.</summary>
    internal sealed class Broken(CloudStatus status) : Exception
    {
        public CloudStatus Status => status;
    }
}
