/*
 * Links a watcher to a host in the same process and can be cut and mended at will. Calls go
 * through the current link, and the host's events come back through this object to the watcher.
 */
using Dornapel.Platform.Online;

namespace Dornapel.Tests.Year;

/// <summary>To a host in the same program. It behaves as a line to a server does, and takes no time.</summary>
internal sealed class DirectLine : ILine, ILinkWatcher
{
    private readonly ICloudHost host;
    private readonly Call.Hello hello;
    private readonly ILinkWatcher watcher;
    private ICloudLink? link;
    private bool wasCut;

    public DirectLine(ICloudHost host, Call.Hello hello, ILinkWatcher watcher, bool isCut)
    {
        this.host = host;
        this.hello = hello;
        this.watcher = watcher;
        if (isCut) Cut();
        else Mend();
    }

    public Reply Send(Call call) => link?.Send(call).Result ?? new(CloudStatus.Offline);

    /// <summary>
    /// The host gets the call, but its reply is dropped, so the caller can't tell whether it
    /// arrived.
    /// </summary>
    public Reply CutDuring(Call call, bool isForGood)
    {
        Send(call);
        Cut();
        return new(CloudStatus.Unknown);
    }

    public void Cut()
    {
        Dispose();
        link = null;
        // Never reset, so each later greeting is reported as a reconnection, even on a line that
        // began cut.
        wasCut = true;
        watcher.Lost();
    }

    public void Mend()
    {
        link = host.Connect(hello, this);
        Send(new Call.About());
    }

    public void Connected(Reply greeting, bool isAgain) => watcher.Connected(greeting, wasCut);

    public void Lost() => watcher.Lost();

    public void Hear(Reply news) => watcher.Hear(news);

    public void Dispose() => link?.Dispose();
}
