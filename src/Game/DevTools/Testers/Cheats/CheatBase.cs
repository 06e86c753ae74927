namespace Dornapel.Game.DevTools;

/// <summary>A tester's command with named arguments.</summary>
public abstract class CheatBase
{
    public Dictionary<string, object?> argumentDictionary { get; } = [];

    /// <summary>Prepares the arguments.</summary>
    public abstract void Prepare();

    public abstract void ApplyCheat();

    /// <summary>By default, the full name of the class without "Cheat".</summary>
    public virtual string GetCheatName() => $"{this}".Replace("Cheat", "");
}
