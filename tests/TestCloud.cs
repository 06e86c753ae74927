using Dornapel.Platform.Online;
using Dornapel.Server;

namespace Dornapel.Tests;

/// <summary>
/// Shared documents in memory under the server's own rules: what works here works among strangers. Games that are given the same
/// one play together.
/// </summary>
internal sealed class TestCloud : ICloudHost
{
    public const string StaffKey = "the key of the staff in tests";

    public string Name { get; init; } = "here";

    public bool IsRemote => false;

    /// <summary>May read and write anything: sets the scene, and looks at the outcome.</summary>
    public Visitor Staff => field ??= new(this, StaffKey);

    /// <summary>What the host hands out to all, by name.</summary>
    public Dictionary<string, byte[]> Files { get; } = [];

    private readonly Keeper keeper;
    private readonly AsyncLocal<Func<DateTime>?> clockOfCaller = new();

    public TestCloud(Func<DateTime>? now = null) => keeper = new()
    {
        Rules = new RuleTable(),
        StaffKey = StaffKey,
        Now = now ?? (() => clockOfCaller.Value?.Invoke() ?? Game.GameOptions.FirstDayOfTests),
    };

    /// <summary>The same documents for a game with a clock of its own, which is taken to be right.</summary>
    public ICloudHost At(Func<DateTime> clock) => new HostAt(this, clock);

    public ICloudLink Connect(Call.Hello hello, ILinkWatcher watcher) => keeper.Connect(hello, watcher);

    public Task<Answer<byte[]>> Fetch(string name) =>
        Task.FromResult<Answer<byte[]>>(Files.TryGetValue(name, out var bytes) ? new(CloudStatus.Done, bytes) : new(CloudStatus.Missing));

    private sealed class HostAt(TestCloud cloud, Func<DateTime> clock) : ICloudHost
    {
        public string Name => cloud.Name;

        public bool IsRemote => false;

        public ICloudLink Connect(Call.Hello hello, ILinkWatcher watcher) => new LinkAt(cloud, clock, cloud.Connect(hello, watcher));

        public Task<Answer<byte[]>> Fetch(string name) => cloud.Fetch(name);
    }

    private sealed class LinkAt(TestCloud cloud, Func<DateTime> clock, ICloudLink link) : ICloudLink
    {
        public async Task<Reply> Send(Call call)
        {
            cloud.clockOfCaller.Value = clock;
            return await link.Send(call);
        }

        public void Dispose() => link.Dispose();
    }
}
