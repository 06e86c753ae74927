using System.Numerics;

namespace Dornapel.Platform.Scene;

/// <summary>A spring of particles that goes on until it is stopped. Move it, and it leaves them behind.</summary>
public sealed class Shower : IDisposable
{
    public Vector2 Place { get; set; }

    public bool IsRunning { get; private set; } = true;

    internal Burst Burst { get; }

    /// <summary>Where and when the last particle came out.</summary>
    internal (Vector2 Place, double Time) Last { get; set; }

    internal Shower(Burst burst, Vector2 place, double now)
    {
        Burst = burst;
        Place = place;
        Last = (place, now);
    }

    /// <summary>What already flies, flies on.</summary>
    public void Stop() => Dispose();

    public void Dispose() => IsRunning = false;
}
