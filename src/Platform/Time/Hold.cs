namespace Dornapel.Platform.Time;

/// <summary>One claim on something shared. It lasts until it is released, by its owner or with the end of its owner's life.</summary>
public sealed class Hold : IDisposable
{
    public string Owner { get; }

    /// <summary>When it was taken, on the clock of its <see cref="Holds"/>.</summary>
    public double Since { get; internal set; }

    internal bool IsReleased => holds is null;

    private Holds? holds;

    internal Hold(Holds holds, string owner, double since)
    {
        this.holds = holds;
        Owner = owner;
        Since = since;
    }

    /// <summary>Gives the claim back. A second time changes nothing.</summary>
    public void Release()
    {
        holds?.Remove(this);
        holds = null;
    }

    public void Dispose() => Release();
}
