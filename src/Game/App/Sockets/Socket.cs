namespace Dornapel.Game.App;

/// <summary>A place where features put things of one sort, for a screen that knows none of them.</summary>
public sealed class Socket<T>
{
    /// <summary>The lowest order first; of equals, the one that was plugged in first.</summary>
    public IReadOnlyList<T> All { get; private set; } = [];

    /// <summary>The same with their orders.</summary>
    public IEnumerable<(T Thing, int Order)> Entries => plugged.OrderBy(one => one.Order);

    private readonly List<(T Thing, int Order)> plugged = [];

    public void Add(T thing, int order = 0)
    {
        plugged.Add((thing, order));
        All = [.. Entries.Select(one => one.Thing)];
    }
}
