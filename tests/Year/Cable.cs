using Dornapel.Platform.Online;

namespace Dornapel.Tests.Year;

/// <summary>One player's line to the host, which can be cut and mended.</summary>
/// <param name="server">Where the host listens; null: it is in the same program.</param>
internal sealed class Cable(ICloudHost host, bool isRemote, Uri? server) : ICloudHost
{
    public string Name => "here";

    public bool IsRemote => isRemote;

    public bool IsCut { get; private set; }

    /// <summary>Whatever is written never reaches the host.</summary>
    public bool LosesWrites { get; set; }

    /// <summary>A collection of which an older host knows nothing.</summary>
    public string? Unknown { get; set; }

    /// <summary>A write sets off. If the cable is cut now, it still reaches the host, and its answer is lost.</summary>
    public event Action? Writing;

    private readonly List<Link> links = [];
    private bool isWriting;
    private bool isDead;

    /// <param name="isForGood">The game at its end is dead, and waits for no answer.</param>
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

    /// <summary>Returns when all news is here that the host has sent so far.</summary>
    public void CatchUp()
    {
        if (!IsCut) links.ForEach(link => link.Line.Send(new Call.About()));
    }

    public ICloudLink Connect(Call.Hello hello, ILinkWatcher watcher)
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
    private sealed record Link(Cable Cable, ILine Line) : ICloudLink
    {
        public Task<Reply> Send(Call call) => Task.FromResult(Cable.Send(Line, call));

        public void Dispose()
        {
            Line.Dispose();
            Cable.links.Remove(this);
        }
    }
}
