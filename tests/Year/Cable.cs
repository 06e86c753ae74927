using Dornapel.Platform.Online;

namespace Dornapel.Tests.Year;

/// <summary>One player's line to the host, which can be cut and mended as a real one is.</summary>
internal sealed class Cable(ICloudHost host, bool isRemote) : ICloudHost
{
    public string Name => host.Name;

    public bool IsRemote => isRemote;

    public bool IsCut { get; private set; }

    /// <summary>A write has reached the host. If the cable is cut now, its answer is lost.</summary>
    public event Action? Arrived;

    private readonly List<Link> links = [];

    public void Cut()
    {
        if (IsCut) return;
        IsCut = true;
        links.ForEach(link => link.Open(null));
    }

    public void Mend()
    {
        if (!IsCut) return;
        IsCut = false;
        links.ForEach(link => link.Open(host));
    }

    public ICloudLink Connect(Call.Hello hello, ILinkWatcher watcher)
    {
        links.Add(new(this, hello, watcher));
        links[^1].Open(IsCut ? null : host);
        return links[^1];
    }

    public Task<Answer<byte[]>> Fetch(string name) => IsCut ? Task.FromResult(new Answer<byte[]>(CloudStatus.Offline)) : host.Fetch(name);

    private sealed class Link(Cable cable, Call.Hello hello, ILinkWatcher watcher) : ICloudLink, ILinkWatcher
    {
        private ICloudLink? inner;
        private int openings;

        /// <param name="to">Null: the host is out of reach.</param>
        public void Open(ICloudHost? to)
        {
            inner?.Dispose();
            openings++;
            inner = to?.Connect(hello, this);
            if (inner is null) watcher.Lost();
            else inner.Send(new Call.About()).Wait();
        }

        // Every call has ended when it returns, so that a kill comes at the same moment in every run.
        public Task<Reply> Send(Call call)
        {
            var reply = inner?.Send(call).Result ?? new(CloudStatus.Offline);
            if (call is not Call.Commit || reply.Status != CloudStatus.Done) return Task.FromResult(reply);
            cable.Arrived?.Invoke();
            return Task.FromResult(cable.IsCut ? new(CloudStatus.Unknown) : reply);
        }

        public void Connected(string? player, bool isAgain) => watcher.Connected(player, openings > 1);

        public void Lost() => watcher.Lost();

        public void Hear(Reply news) => watcher.Hear(news);

        public void Dispose()
        {
            inner?.Dispose();
            cable.links.Remove(this);
        }
    }
}
