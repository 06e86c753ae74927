namespace Dornapel.Platform.Scene;

/// <summary>A pool of copies of one thing. Each copy comes out as if it were new.</summary>
public sealed partial class GarbageBoyRecycleBin(string name, Func<Node> make)
{
    public string Name => name;

    public int InstancesCountToPreallocate { get; set; } = 5;

    public int InstancesToAllocateIfFoundEmpty { get; init; } = 1;

    /// <summary>The maximum number of copies in use, and separately of idle ones.</summary>
    public int HardLimit { get; init; } = int.MaxValue;

    /// <summary>Whether idle copies beyond <see cref="InstancesToMaintainInPool"/> are removed over time.</summary>
    public bool Culling_ExcessPrefabs { get; init; }

    public int InstancesToMaintainInPool { get; set; } = 5;

    /// <summary>The minimum time between two cullings, in seconds.</summary>
    public double Culling_Interval { get; init; } = 10;

    /// <summary>Whether the copies are <see cref="Particles"/> that come back when their expected bursts have played.</summary>
    public bool AutoRecycleParticleSystems { get; init; }

    /// <summary>Whether the copy that has waited longest is used first. Otherwise, the one that came back last is.</summary>
    public bool IsFirstInFirstOut { get; init; }

    public bool PersistBetweenScenes { get; init; }

    public event Action<Node>? OnSpawnedEvent;

    public event Action<Node>? OnDespawnedEvent;

    private readonly List<Node> idle = [];
    private readonly HashSet<Node> spawned = [];
    private double lastCullTime = double.NegativeInfinity;

    /// <summary>Makes copies ahead of time.</summary>
    public void Ini() => AllocateGameObjects(InstancesCountToPreallocate - idle.Count);

    /// <summary>Returns a copy, or null while <see cref="HardLimit"/> copies are in use.</summary>
    public Node? SpawnNow()
    {
        if (spawned.Count >= HardLimit) return null;
        idle.RemoveAll(copy => copy.Life.HasEnded);
        if (idle.Count == 0) AllocateGameObjects(Math.Max(1, InstancesToAllocateIfFoundEmpty));
        var copy = Take();
        spawned.Add(copy);
        copy.Life.AtEnd(() => spawned.Remove(copy));
        OnSpawnedEvent?.Invoke(copy);
        return copy;
    }

    public bool IsSpawned(Node copy) => spawned.Contains(copy);

    public List<Node> GetPooled() => [.. idle];

    /// <summary>
    /// Takes a copy off the stage, and ends everything that belongs to it. A copy that was removed in the meantime is ignored.
    /// </summary>
    public void DespawnThis(Node copy)
    {
        if (copy.Life.HasEnded) return;
        if (!spawned.Remove(copy)) throw new InvalidOperationException($"{copy} is not out of the bin {name}: was it returned twice?");
        copy.Renew();
        idle.Add(copy);
        OnDespawnedEvent?.Invoke(copy);
    }

    /// <summary>Removes the idle copies. Those in use stay.</summary>
    public void ClearTrashesOfBin()
    {
        while (idle.Count > 0) Take().Remove();
    }

    /// <summary>Removes half of the surplus and one more, so that no single frame does all the work.</summary>
    public void CullingExcessObjects(double now)
    {
        if (!Culling_ExcessPrefabs || idle.Count <= InstancesToMaintainInPool || now <= lastCullTime + Culling_Interval) return;
        lastCullTime = now;
        for (var count = (idle.Count - InstancesToMaintainInPool) / 2 + 1; count > 0; count--) Take().Remove();
    }

    private Node Take()
    {
        var index = IsFirstInFirstOut ? 0 : idle.Count - 1;
        var copy = idle[index];
        idle.RemoveAt(index);
        return copy;
    }

    private void AllocateGameObjects(int count)
    {
        for (; count > 0 && idle.Count < HardLimit; count--) idle.Add(make());
    }
}
