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

    public string Name => keeper.Name;

    public bool IsRemote => false;

    /// <summary>May read and write anything: sets the scene, and looks at the outcome.</summary>
    public Visitor Staff => field ??= new(this, StaffKey);

    /// <summary>What the host hands out to all, by name.</summary>
    public Dictionary<string, byte[]> Files { get; } = [];

    private readonly Keeper keeper;

    public TestCloud(Func<DateTime>? now = null) =>
        keeper = new() { Rules = new RuleTable(), StaffKey = StaffKey, Now = now ?? (() => Game.GameOptions.FirstDayOfTests) };

    public ICloudLink Connect(Call.Hello hello, ILinkWatcher watcher) => keeper.Connect(hello, watcher);

    public Task<Answer<byte[]>> Fetch(string name) =>
        Task.FromResult<Answer<byte[]>>(Files.TryGetValue(name, out var bytes) ? new(CloudStatus.Done, bytes) : new(CloudStatus.Missing));
}
