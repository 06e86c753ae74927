using Dornapel.Platform.Online;
using Dornapel.Server;

namespace Dornapel.Tests;

/// <summary>
/// Shared documents in memory under the server's own rules, so that tests have no more rights than real players. Games with the same cloud
/// play together.
/// </summary>
internal sealed class TestCloud : ICloudHost
{
    public const string StaffKey = "the key of the staff in tests";

    public string Name { get; init; } = "here";

    public bool IsRemote => false;

    /// <summary>A visitor who may read and write everything, to prepare a test and to check its outcome.</summary>
    public Visitor Staff => field ??= new(this, StaffKey);

    /// <summary>The files that the host publishes, by name.</summary>
    public Dictionary<string, byte[]> Files { get; } = [];

    private readonly LocalHost host;
    private readonly AsyncLocal<Func<DateTime>?> clockOfCaller = new();

    public TestCloud(Func<DateTime>? now = null) => host = new()
    {
        Rules = new RuleTable(),
        StaffKey = StaffKey,
        Now = now ?? (() => clockOfCaller.Value?.Invoke() ?? Game.GameOptions.FirstDayOfTests),
    };

    /// <summary>The same documents for a game with a clock of its own. The cloud uses that clock for this game's calls.</summary>
    public ICloudHost At(Func<DateTime> clock) => new HostAt(this, clock);

    public ICloudConnection Connect(Call.Hello hello, ICloudEvents watcher) => host.Connect(hello, watcher);

    public Task<Answer<byte[]>> Fetch(string name) =>
        Task.FromResult<Answer<byte[]>>(Files.TryGetValue(name, out var bytes) ? new(CloudStatus.Done, bytes) : new(CloudStatus.Missing));

    private sealed class HostAt(TestCloud cloud, Func<DateTime> clock) : ICloudHost
    {
        public string Name => cloud.Name;

        public bool IsRemote => false;

        public ICloudConnection Connect(Call.Hello hello, ICloudEvents watcher) =>
            new ConnectionAt(cloud, clock, cloud.Connect(hello, watcher));

        public Task<Answer<byte[]>> Fetch(string name) => cloud.Fetch(name);
    }

    private sealed class ConnectionAt(TestCloud cloud, Func<DateTime> clock, ICloudConnection connection) : ICloudConnection
    {
        public async Task<Reply> Send(Call call)
        {
            cloud.clockOfCaller.Value = clock;
            return await connection.Send(call);
        }

        public void Dispose() => connection.Dispose();
    }
}
