namespace Dornapel.Game.Home;

/// <summary>One of the systems of the rooms, which are started one after another.</summary>
public abstract class BaseInitializableSystem
{
    public bool IsInitialized { get; private set; }

    internal event Action? Reported;

    /// <summary>Starts its work. It reports when it is ready, which may be later.</summary>
    public abstract void Initialize();

    public virtual void Reset() => IsInitialized = false;

    protected void InitializeDone()
    {
        IsInitialized = true;
        Reported?.Invoke();
    }
}
