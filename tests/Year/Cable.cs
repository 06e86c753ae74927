using Dornapel.Platform.Online;

namespace Dornapel.Tests.Year;

/// <summary>One player's connection to the host, which can be cut and restored.</summary>
/// <param name="server">The address at which the game reaches the host through a socket. Null connects it directly.</param>
internal sealed class Cable(ICloudHost host, bool isRemote, Uri? server) : ICloudHost
{
    public string Name { get; set; } = "here";

    public string? SharedName { get; set; }

    public bool IsRemote => isRemote;

    public bool IsCut { get; private set; }

    /// <summary>No write reaches the host.</summary>
    public bool LosesWrites { get; set; }

    /// <summary>A collection that an older host doesn't know.</summary>
    public string? UnknownCollection { get; set; }

    /// <summary>
    /// Raised when a write is sent. If a listener cuts the cable, the write still reaches the host, but its answer is lost.
    /// </summary>
    public event Action? Writing;

    private readonly List<Connection> connections = [];
    private bool isWriting;
    private bool isCallerDead;

    /// <param name="isForGood">The game on this cable was killed, and waits for no answer.</param>
    public void Cut(bool isForGood = false)
    {
        isCallerDead |= isForGood;
        if (IsCut) return;
        IsCut = true;
        // During a write, Send cuts the connections.
        if (!isWriting) connections.ForEach(connection => connection.Inner.Cut());
    }

    public void Mend()
    {
        isCallerDead = false;
        if (!IsCut) return;
        IsCut = false;
        connections.ForEach(connection => connection.Inner.Mend());
    }

    /// <summary>Waits for an answer from the host, and so for all news that it has sent before.</summary>
    public void CatchUp()
    {
        if (!IsCut) connections.ForEach(connection => connection.Inner.Send(new Call.About()));
    }

    public ICloudConnection Connect(Call.Hello hello, ICloudEvents watcher)
    {
        ICuttableConnection inner = server is null
            ? new DirectConnection(host, hello, watcher, IsCut)
            : new SocketConnection(server, hello, watcher, IsCut);
        connections.Add(new(this, inner));
        return connections[^1];
    }

    public Task<Answer<byte[]>> Fetch(string name) => Task.FromResult(IsCut ? new(CloudStatus.Offline) : host.Fetch(name).Result);

    private Reply Send(ICuttableConnection inner, Call call)
    {
        if (UnknownCollection is not null && IsAboutUnknown(call)) return new(CloudStatus.Refused);
        if (IsCut || call is not Call.Commit) return inner.Send(call);
        if (LosesWrites) return new(CloudStatus.Offline);

        isWriting = true;
        Writing?.Invoke();
        isWriting = false;
        if (!IsCut) return inner.Send(call);

        // The cable was cut by a listener. The write still arrives.
        foreach (var other in connections.Where(connection => connection.Inner != inner)) other.Inner.Cut();
        return inner.CutDuring(call, isCallerDead);
    }

    private bool IsAboutUnknown(Call call) => call switch
    {
        Call.Find find => find.Query.Collection == UnknownCollection,
        Call.Commit commit => commit.Writes.Any(write => DocumentPath.CollectionOf(write.Path) == UnknownCollection),
        _ => false,
    };

    // Send does all its work before it returns, so that a kill comes at the same moment in every run.
    private sealed record Connection(Cable Cable, ICuttableConnection Inner) : ICloudConnection
    {
        public Task<Reply> Send(Call call) => Task.FromResult(Cable.Send(Inner, call));

        public void Dispose()
        {
            Inner.Dispose();
            Cable.connections.Remove(this);
        }
    }
}
