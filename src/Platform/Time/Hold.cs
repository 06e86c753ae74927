namespace Dornapel.Platform.Time;

/// <summary>A hold on something shared. It lasts until its owner releases it, or the owner's life ends.</summary>
public sealed class Hold : IDisposable
{
    public string Owner { get; }

    /// <summary>The time at which the hold was taken, on the clock of its <see cref="Holds"/>.</summary>
    public double Since { get; internal set; }

    internal bool IsReleased => holds is null;

    private Holds? holds;

    internal Hold(Holds holds, string owner, double since)
    {
        this.holds = holds;
        Owner = owner;
        Since = since;
    }

    /// <summary>Releases the hold. Calling it again has no effect.</summary>
    public void Release()
    {
        holds?.Remove(this);
        holds = null;
    }

    public void Dispose() => Release();
}
