using System.Numerics;
using Dornapel.Platform.Logging;
using Dornapel.Platform.Time;

namespace Dornapel.Platform.Scene;

/// <summary>Pools of reusable nodes by name, for things that come and go too often to be made each time.</summary>
public sealed partial class GarbageBoy
{
    private readonly OrderedDictionary<string, GarbageBoyRecycleBin> recycleCollection = [];
    private readonly Clock clock;
    private readonly Log log;

    /// <param name="culling_ExcessObjectsIntervals">The seconds between two searches for surplus copies; 0 for no searches.</param>
    public GarbageBoy(Clock clock, Life life, Log log, double culling_ExcessObjectsIntervals = 10)
    {
        this.clock = clock;
        this.log = log;
        if (culling_ExcessObjectsIntervals > 0) clock.Run(Cull(culling_ExcessObjectsIntervals), life);
        life.AtEnd(() => Bins().ForEach(RemoveRecycleBin));
    }

    public void ManageRecycleBin(GarbageBoyRecycleBin recycleBin)
    {
        if (recycleCollection.TryAdd(recycleBin.Name, recycleBin)) recycleBin.Ini();
        else log.Error(
            $"Cannot manage the recycle bin because there is already a GameObject with the name ({recycleBin.Name}) being managed");
    }

    /// <summary>Removes a bin. Its copies in use are removed when they come back.</summary>
    public void RemoveRecycleBin(GarbageBoyRecycleBin recycleBin)
    {
        if (recycleCollection.Remove(recycleBin.Name, out var bin)) bin.ClearTrashesOfBin();
    }

    public GarbageBoyRecycleBin? RecycleBinForGameObjectName(string name) => recycleCollection.GetValueOrDefault(name);

    /// <summary>Returns a copy for the caller to put on the stage, or null if there is no such bin or it is at its limit.</summary>
    public Node? SpawnThis(string name, Vector2 place = default, float turn = 0)
    {
        if (RecycleBinForGameObjectName(name) is not { } bin || bin.SpawnNow() is not { } copy) return null;
        copy.Place = place;
        copy.Turn = turn;
        if (!bin.AutoRecycleParticleSystems) return copy;
        if (copy is Particles { Expected.Length: > 0 } particles)
            DespawnThisAfterDelay(copy, particles.Expected.Max(burst => burst.Life.To));
        else log.Error("AutoRecycleParticleSystems is true but there is no ParticleSystem on this GameObject!");
        return copy;
    }

    /// <summary>Puts a copy back into its bin, unless it is already there. A node that came from no bin is removed for good.</summary>
    public void DespawnThis(Node copy)
    {
        if (recycleCollection.Values.FirstOrDefault(bin => bin.IsSpawned(copy)) is { } bin) bin.DespawnThis(copy);
        else if (!recycleCollection.Values.Any(bin => bin.GetPooled().Contains(copy))) copy.Remove();
    }

    /// <summary>Puts a copy back after a delay, unless it has come back earlier and may be in use again.</summary>
    public void DespawnThisAfterDelay(Node copy, double delayInSeconds) => clock.After(delayInSeconds, () => DespawnThis(copy), copy.Life);

    private List<GarbageBoyRecycleBin> Bins() => [.. recycleCollection.Values];

    private IEnumerable<Wait> Cull(double every)
    {
        while (true)
        {
            yield return Wait.Seconds(every);
            Bins().ForEach(bin => bin.CullingExcessObjects(clock.Now));
        }
    }
}
