namespace Dornapel.Game.App;

/// <summary>Opens another feature's screen without knowing the feature.</summary>
public sealed class Doors
{
    private readonly Dictionary<Door, Action<Action>> openers = [];

    /// <summary>Connects a door to the screen behind it.</summary>
    /// <param name="open">Opens the screen. Its argument must be called when the screen has closed.</param>
    public void Lead(Door door, Action<Action> open) => openers.Add(door, open);

    /// <summary>Whether a feature provides this screen. If not, buttons to it are hidden.</summary>
    public bool Has(Door door) => openers.ContainsKey(door);

    /// <returns>False if no feature provides the screen. Then nothing happens.</returns>
    public bool Open(Door door, Action? closed = null)
    {
        if (!openers.TryGetValue(door, out var open)) return false;
        open(closed ?? (() => { }));
        return true;
    }
}
