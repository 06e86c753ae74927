namespace Dornapel.Platform.Scene;

/// <summary>Copies of one thing that are used again and again. Each comes out as if it were new.</summary>
/// <param name="make">Makes a copy.</param>
public sealed partial class GarbageBoyRecycleBin(string name, Func<Node> make)
{
    public string Name => name;

    public int InstancesCountToPreallocate { get; set; } = 5;

    public int InstancesToAllocateIfFoundEmpty { get; init; } = 1;

    /// <summary>The most copies that are out at once, and the most that are made to wait.</summary>
    public int HardLimit { get; init; } = int.MaxValue;

    /// <summary>Idle copies beyond <see cref="InstancesToMaintainInPool"/> go by and by.</summary>
    public bool Culling_ExcessPrefabs { get; init; }

    public int InstancesToMaintainInPool { get; set; } = 5;

    /// <summary>The least time between two cullings, in seconds.</summary>
    public double Culling_Interval { get; init; } = 10;

    /// <summary>Copies are <see cref="Particles"/>, and come back when the bursts that they expect have played.</summary>
    public bool AutoRecycleParticleSystems { get; init; }

    /// <summary>The copy that has waited longest comes out first; else the last one back does.</summary>
    public bool IsFirstInFirstOut { get; init; }

    public bool PersistBetweenScenes { get; init; }

    public event Action<Node>? OnSpawnedEvent;

    public event Action<Node>? OnDespawnedEvent;

    private readonly List<Node> idle = [];
    private readonly HashSet<Node> spawned = [];
    private double lastCullTime = double.NegativeInfinity;

    /// <summary>Makes copies ahead of time.</summary>
    public void Ini() => AllocateGameObjects(InstancesCountToPreallocate - idle.Count);

    /// <summary>Null while <see cref="HardLimit"/> copies are out.</summary>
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

    /// <summary>Takes the copy off the stage and ends what belongs to it. One that was removed meanwhile is forgotten.</summary>
    public void DespawnThis(Node copy)
    {
        if (copy.Life.HasEnded) return;
        if (!spawned.Remove(copy)) throw new InvalidOperationException($"{copy} is not out of the bin {name}: was it returned twice?");
        copy.Renew();
        idle.Add(copy);
        OnDespawnedEvent?.Invoke(copy);
    }

    /// <summary>Ends the idle copies. Those that are out stay so.</summary>
    public void ClearTrashesOfBin()
    {
        while (idle.Count > 0) Take().Remove();
    }

    /// <summary>Ends half of the surplus and one more, so that no frame has all the work.</summary>
    public void CullingExcessObjects(double now)
    {
        if (!Culling_ExcessPrefabs || idle.Count <= InstancesToMaintainInPool || now <= lastCullTime + Culling_Interval) return;
        lastCullTime = now;
        for (var count = (idle.Count - InstancesToMaintainInPool) / 2 + 1; count > 0; count--) Take().Remove();
    }

    private Node Take()
    {
        var place = IsFirstInFirstOut ? 0 : idle.Count - 1;
        var copy = idle[place];
        idle.RemoveAt(place);
        return copy;
    }

    private void AllocateGameObjects(int count)
    {
        for (; count > 0 && idle.Count < HardLimit; count--) idle.Add(make());
    }
}
