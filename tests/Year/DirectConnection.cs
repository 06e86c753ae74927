using Dornapel.Platform.Online;

namespace Dornapel.Tests.Year;

/// <summary>A connection to a host in the same program. It behaves like one to a server, but takes no time.</summary>
internal sealed class DirectConnection : ICuttableConnection, ICloudEvents
{
    private readonly ICloudHost host;
    private readonly Call.Hello hello;
    private readonly ICloudEvents watcher;
    private ICloudConnection? connection;
    private bool wasCut;

    public DirectConnection(ICloudHost host, Call.Hello hello, ICloudEvents watcher, bool isCut)
    {
        this.host = host;
        this.hello = hello;
        this.watcher = watcher;
        if (isCut) Cut();
        else Mend();
    }

    public Reply Send(Call call) => connection?.Send(call).Result ?? new(CloudStatus.Offline);

    // The answer is always lost, so isCallerDead makes no difference.
    public Reply CutDuring(Call call, bool isCallerDead)
    {
        Send(call);
        Cut();
        return new(CloudStatus.Unknown);
    }

    public void Cut()
    {
        Dispose();
        connection = null;
        wasCut = true;
        watcher.Lost();
    }

    public void Mend()
    {
        connection = host.Connect(hello, this);
        // The host greets a new connection only at its first call.
        Send(new Call.About());
    }

    // To the host, every connection is a first one. Only this class knows whether it replaces one that was cut.
    public void Connected(Reply greeting, bool isAgain) => watcher.Connected(greeting, wasCut);

    public void Lost() => watcher.Lost();

    public void Hear(Reply news) => watcher.Hear(news);

    public void Dispose() => connection?.Dispose();
}
