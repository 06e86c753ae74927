namespace Dornapel.Platform.Time;

/// <summary>
/// The lifetime of a level, a screen or an effect. When it ends, so do the waits, routines, motions and holds that belong to it, the latest
/// first.
/// </summary>
public sealed class Life : IDisposable
{
    public bool HasEnded { get; private set; }

    private readonly LinkedList<IDisposable> belongings = [];

    public Life(Life? parent = null) => parent?.Own(this);

    /// <summary>
    /// Disposes of <paramref name="thing"/> when this life ends, or at once if this life has already ended. If the thing ends earlier by
    /// itself, dispose of the result, so that this life forgets the thing.
    /// </summary>
    public IDisposable Own(IDisposable thing)
    {
        if (!HasEnded) return new Ownership(belongings.AddLast(thing));
        thing.Dispose();
        return thing;
    }

    /// <summary>Runs an action when this life ends. To cancel the action, dispose of the result.</summary>
    public IDisposable AtEnd(Action run) => Own(new Ending(run));

    public void End() => Dispose();

    public void Dispose()
    {
        if (HasEnded) return;
        HasEnded = true;
        while (belongings.Last is { } last)
        {
            belongings.RemoveLast();
            last.Value.Dispose();
        }
    }

    private sealed class Ending(Action run) : IDisposable
    {
        public void Dispose() => run();
    }

    private sealed class Ownership(LinkedListNode<IDisposable> node) : IDisposable
    {
        public void Dispose() => node.List?.Remove(node);
    }
}
