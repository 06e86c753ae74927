namespace Dornapel.Platform.Scene;

/// <summary>Copies of one thing that are used again and again. Each comes out as if it were new.</summary>
public sealed class Pool<T>(Func<T> make) where T : Node
{
    private readonly Stack<T> free = [];
    private readonly HashSet<T> taken = [];

    /// <summary>Makes copies ahead of time.</summary>
    public void Fill(int count)
    {
        while (free.Count < count) free.Push(make());
    }

    public T Take()
    {
        var copy = free.Count > 0 ? free.Pop() : make();
        taken.Add(copy);
        return copy;
    }

    /// <summary>Takes the copy off the stage and ends what belongs to it.</summary>
    public void Return(T copy)
    {
        if (!taken.Remove(copy)) throw new InvalidOperationException($"{copy} is not out of this pool: was it returned twice?");
        copy.Renew();
        free.Push(copy);
    }
}
