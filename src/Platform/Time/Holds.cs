namespace Dornapel.Platform.Time;

/// <summary>
/// The holds on one thing: a locked square, a busy board, blocked input. The thing stays held until every hold is released, so one owner
/// can't free it while another still holds it.
/// </summary>
public sealed class Holds(Clock clock)
{
    public bool Any => current.Count > 0;

    public int Count => current.Count;

    /// <summary>The present holds, for the log and for testers.</summary>
    public IReadOnlyList<Hold> Current => current;

    /// <summary>Raised when the last hold is released.</summary>
    public event Action? Freed;

    private readonly List<Hold> current = [];

    public Hold Take(string owner)
    {
        var hold = new Hold(this, owner, clock.Now);
        current.Add(hold);
        return hold;
    }

    /// <summary>Ignores the present holds until <paramref name="life"/> ends. Those that still last then count as newly taken.</summary>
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
        var wasHeld = current.Remove(hold);
        if (wasHeld && current.Count == 0) Freed?.Invoke();
    }
}
