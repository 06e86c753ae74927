using System.Numerics;

namespace Dornapel.Platform.Scene;

/// <summary>A source of particles that runs until it is stopped. It can be moved; particles that already fly don't follow it.</summary>
public sealed class Shower : IDisposable
{
    public Vector2 Place { get; set; }

    public bool IsRunning { get; private set; } = true;

    internal Burst Burst { get; }

    /// <summary>The place and the time at which the last particle started.</summary>
    internal (Vector2 Place, double Time) Last { get; set; }

    internal Shower(Burst burst, Vector2 place, double now)
    {
        Burst = burst;
        Place = place;
        Last = (place, now);
    }

    /// <summary>Stops new particles. Those that already fly continue.</summary>
    public void Stop() => Dispose();

    public void Dispose() => IsRunning = false;
}
