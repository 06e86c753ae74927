namespace Dornapel.Game.App;

/// <summary>Opens another feature's screen without knowing the feature.</summary>
public sealed class Doors
{
    private readonly Dictionary<Door, Action<Action>> ways = [];

    /// <param name="open">Opens the screen, and calls what it is given once the screen has closed.</param>
    public void Lead(Door door, Action<Action> open) => ways.Add(door, open);

    /// <summary>A button to a door that leads nowhere is not shown.</summary>
    public bool Has(Door door) => ways.ContainsKey(door);

    /// <returns>False, and nothing happens, when the game runs without that feature.</returns>
    public bool Open(Door door, Action? closed = null)
    {
        if (!ways.TryGetValue(door, out var open)) return false;
        open(closed ?? (() => { }));
        return true;
    }
}
