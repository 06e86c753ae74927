namespace Dornapel.Platform.Time;

/// <summary>
/// Counted claims on one thing: a locked square, a busy board, refused input. It is held while anybody holds it, so two
/// owners never free it under each other.
/// </summary>
public sealed class Holds(Clock clock)
{
    public bool Any => current.Count > 0;

    public int Count => current.Count;

    /// <summary>Who holds it now, for the log and for testers.</summary>
    public IReadOnlyList<Hold> Current => current;

    /// <summary>The last hold has gone.</summary>
    public event Action? Freed;

    private readonly List<Hold> current = [];

    public Hold Take(string owner)
    {
        var hold = new Hold(this, owner, clock.Now);
        current.Add(hold);
        return hold;
    }

    /// <summary>
    /// The present holds don't count until <paramref name="life"/> ends; those that still last are then as if newly taken.
    /// </summary>
    public void SetAside(Life life)
    {
        var aside = current.ToArray();
        current.Clear();
        life.AtEnd(() =>
        {
            foreach (var hold in aside) hold.Since = clock.Now;
            current.AddRange(aside.Where(hold => !hold.IsReleased));
        });
    }

    internal void Remove(Hold hold)
    {
        if (current.Remove(hold) && current.Count == 0) Freed?.Invoke();
    }
}
