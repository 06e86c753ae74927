using System.Collections.Concurrent;
using Dornapel.Platform.Logging;
using Dornapel.Platform.Online;
using Dornapel.Server;

namespace Dornapel.Tests.Server;

/// <summary>A real server in this program, on a free port of the loopback address.</summary>
internal sealed class TestServer : IDisposable
{
    public Uri Address { get; }

    public TempFolder Folder { get; } = new();

    public ConcurrentQueue<string> Errors { get; } = [];

    /// <summary>The refused sign-ins that the server has reported to its staff.</summary>
    public ConcurrentQueue<string> Refusals { get; } = [];

    public int Connections => running!.Connections;

    // While many tests run at once, a correct answer may come late.
    public RemoteHost Host => new([Address], Log.Silent) { Timeout = Patience.Limit };

    private readonly IDocumentStore? store;
    private readonly ServerSettings settings;
    private readonly Func<DateTime>? now;
    private CloudServer? running;

    public TestServer(ServerSettings? settings = null, IDocumentStore? store = null, Func<DateTime>? now = null)
    {
        this.store = store;
        this.now = now;
        var addresses = new List<Uri>();
        this.settings = (settings ?? new()) with { Listen = "127.0.0.1:0", Addresses = addresses, StaffKey = TestCloud.StaffKey };
        Start();
        // The port is known only now. The running server reads the same list of addresses, and the next Start uses the same port.
        Address = running!.Address;
        addresses.Add(Address);
        this.settings = this.settings with { Listen = Address.Authority };
    }

    public void Start()
    {
        var log = new Log((level, line) =>
        {
            if (level == LogLevel.Error) Errors.Enqueue(line);
            if (line.Contains("is refused")) Refusals.Enqueue(line);
        });
        running = CloudServer.Start(settings, Folder.Path, log, store, now).GetAwaiter().GetResult();
    }

    public void Stop()
    {
        running?.DisposeAsync().AsTask().GetAwaiter().GetResult();
        running = null;
    }

    public void Dispose()
    {
        Stop();
        Folder.Dispose();
    }
}
