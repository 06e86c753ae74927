namespace Dornapel.Game.App;

/// <summary>A list that features add to, for a screen that knows none of them.</summary>
public sealed class Socket<T>
{
    /// <summary>All entries, sorted by their order. Equal ones keep the order in which they were added.</summary>
    public IReadOnlyList<T> All { get; private set; } = [];

    /// <summary>The same entries with their orders.</summary>
    public IEnumerable<(T Thing, int Order)> Entries => plugged.OrderBy(one => one.Order);

    private readonly List<(T Thing, int Order)> plugged = [];

    public void Add(T thing, int order = 0)
    {
        plugged.Add((thing, order));
        All = [.. Entries.Select(one => one.Thing)];
    }
}
