namespace Dornapel.Platform.Time;

/// <summary>
/// How long something lasts: a level, a screen, one effect. Waits, routines, tweens and holds that belong to it end with it,
/// silently and at once, last begun first.
/// </summary>
public sealed class Life : IDisposable
{
    public bool HasEnded { get; private set; }

    private readonly LinkedList<IDisposable> belongings = [];

    public Life(Life? parent = null) => parent?.Own(this);

    /// <summary>Ends <paramref name="thing"/> with this life. Dispose of the answer once the thing has ended by itself.</summary>
    public IDisposable Own(IDisposable thing)
    {
        if (!HasEnded) return new Belonging(belongings.AddLast(thing));
        thing.Dispose();
        return thing;
    }

    /// <summary>Has something done when this life ends, such as to stop listening. Dispose of the answer to call it off.</summary>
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

    private sealed class Belonging(LinkedListNode<IDisposable> node) : IDisposable
    {
        public void Dispose() => node.List?.Remove(node);
    }
}
