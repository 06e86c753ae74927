using Dornapel.Platform.Online;

namespace Dornapel.Tests.Year;

/// <summary>One player's connection to the host, which can be cut and restored.</summary>
/// <param name="server">The host's address; null: the host is in the same program.</param>
internal sealed class Cable(ICloudHost host, bool isRemote, Uri? server) : ICloudHost
{
    public string Name => "here";

    public bool IsRemote => isRemote;

    public bool IsCut { get; private set; }

    /// <summary>No write reaches the host.</summary>
    public bool LosesWrites { get; set; }

    /// <summary>A collection that an older host doesn't know.</summary>
    public string? Unknown { get; set; }

    /// <summary>Raised when a write is sent. If the cable is cut now, the write still reaches the host, and its answer is lost.</summary>
    public event Action? Writing;

    private readonly List<Link> links = [];
    private bool isWriting;
    private bool isDead;

    /// <param name="isForGood">The game on this cable was killed, and waits for no answer.</param>
    public void Cut(bool isForGood = false)
    {
        isDead |= isForGood;
        if (IsCut) return;
        IsCut = true;
        if (!isWriting) links.ForEach(link => link.Line.Cut());
    }

    public void Mend()
    {
        isDead = false;
        if (!IsCut) return;
        IsCut = false;
        links.ForEach(link => link.Line.Mend());
    }

    /// <summary>Returns when all news that the host has sent so far has arrived.</summary>
    public void CatchUp()
    {
        if (!IsCut) links.ForEach(link => link.Line.Send(new Call.About()));
    }

    public ICloudConnection Connect(Call.Hello hello, ICloudEvents watcher)
    {
        links.Add(new(this, server is null ? new DirectLine(host, hello, watcher, IsCut) : new SocketLine(server, hello, watcher, IsCut)));
        return links[^1];
    }

    public Task<Answer<byte[]>> Fetch(string name) => Task.FromResult(IsCut ? new(CloudStatus.Offline) : host.Fetch(name).Result);

    private Reply Send(ILine line, Call call)
    {
        if (Unknown is not null && ((call is Call.Find find && find.Query.Collection == Unknown)
            || (call is Call.Commit commit && commit.Writes.Any(write => DocumentPath.CollectionOf(write.Path) == Unknown))))
            return new(CloudStatus.Refused);
        if (IsCut || call is not Call.Commit) return line.Send(call);
        if (LosesWrites) return new(CloudStatus.Offline);
        isWriting = true;
        Writing?.Invoke();
        isWriting = false;
        if (!IsCut) return line.Send(call);
        foreach (var other in links.Where(link => link.Line != line)) other.Line.Cut();
        return line.CutDuring(call, isDead);
    }

    // Every call has ended when it returns, so that a kill comes at the same moment in every run.
    private sealed record Link(Cable Cable, ILine Line) : ICloudConnection
    {
        public Task<Reply> Send(Call call) => Task.FromResult(Cable.Send(Line, call));

        public void Dispose()
        {
            Line.Dispose();
            Cable.links.Remove(this);
        }
    }
}
